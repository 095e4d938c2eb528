import { useCallback, useEffect, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { type ActionError, isRefused } from '@/common/errors';
import { getPostThread } from '@/entities/posts/loading';
import { getTheme } from '@/entities/preferences/selectors';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { Loading } from '@/ui/placeholders/Loading';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** Stands in for a thread that the store does not have: loads it, and says so when there is none. */
export function MissingThread({ rootId }: { rootId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const [error, setError] = useState<ActionError>();

  const load = useCallback(async () => {
    setError(undefined);
    const result = await dispatch(getPostThread(rootId));
    setError(result.error);
  }, [dispatch, rootId]);
  useEffect(() => void load(), [load]);

  if (!error) return <Loading color={theme.colors.textMuted} />;
  if (!isRefused(error)) return <FailedNetworkAction onRetry={() => void load()} theme={theme} />;
  const style = getStyleSheet(theme);
  return (
    <View style={style.notice}>
      <AmbrellIcon name="trash-delete-2-regular" size={72} color={theme.colors.textMuted} />
      <FormattedText
        id="rhs_thread.rootPostDeletedMessage.body"
        defaultMessage="Part of this thread has been deleted due to a data retention policy. You can no longer reply to this thread."
        style={style.text}
      />
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  notice: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 32 },
  text: { ...Typography.Mini, color: colors.textMuted, textAlign: 'center' },
}));
