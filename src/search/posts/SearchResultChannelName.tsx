import { useSelector } from 'react-redux';
import { getChannel } from '@/entities/channels/selectors';
import { getPost } from '@/entities/posts/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { isLandscape } from '@/shell/device/device';
import type { StoreState } from '@/store/state';
import { paddingLeft } from '@/ui/layout/insets';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** Says above a found post in which channel it stands. */
export function SearchResultChannelName({ postId }: { postId: string }) {
  const name = useSelector(
    (state: StoreState) => getChannel(state, getPost(state, postId)?.channel_id ?? '')?.display_name ?? '',
  );
  const style = getStyleSheet(useSelector(getTheme));
  const inset = paddingLeft(useSelector(isLandscape));
  return (
    <Text numberOfLines={1} style={[style.name, inset]}>
      {name}
    </Text>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  name: {
    color: changeOpacity(colors.textHighlighted, 0.8),
    fontSize: 14,
    fontWeight: '500',
    marginBottom: 5,
    marginHorizontal: 16,
  },
}));
