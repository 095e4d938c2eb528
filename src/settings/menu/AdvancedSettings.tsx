import { useEffect, useState } from 'react';
import { ActivityIndicator } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { AppConfig } from '@/config';
import { getFormattedFileSize } from '@/entities/files/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { crash } from '@/platform/reports';
import { Text } from '@/platform/text';
import { SettingsListRow } from '@/settings/rows/SettingsListRow';
import { SettingsPage } from '@/settings/rows/SettingsPage';
import { deleteFileCache, getFileCacheSize } from '@/shell/files/cache';
import { restartApp } from '@/shell/restart';
import { purgeOfflineStore } from '@/shell/root-actions';

/** Tells how much room the app's files take, and empties what it keeps on the phone. */
export function AdvancedSettings({ componentId }: { componentId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const { textHighlighted } = useSelector(getTheme).colors;
  const [cacheSize, setCacheSize] = useState<number | null>(null);
  useEffect(() => {
    getFileCacheSize().then(setCacheSize, (error) => console.warn('The size of the files is not known', error));
  }, []);

  const deleteAll = async () => {
    await deleteFileCache();
    setCacheSize(0);
    dispatch(purgeOfflineStore());
    await restartApp();
  };
  const askToDelete = () =>
    alert(
      intl.formatMessage({ id: 'mobile.advanced_settings.delete_title' }),
      intl.formatMessage({ id: 'mobile.advanced_settings.delete_message' }),
      [
        { text: intl.formatMessage({ id: 'channel_modal.cancel' }), style: 'cancel' },
        {
          text: intl.formatMessage({ id: 'mobile.advanced_settings.delete' }),
          style: 'destructive',
          onPress: () => void deleteAll(),
        },
      ],
    );

  return (
    <SettingsPage componentId={componentId}>
      <SettingsListRow
        i18nId="mobile.advanced_settings.delete_title"
        icon={{ type: 'ion', name: 'ios-refresh' }}
        isDestructor
        rightComponent={
          cacheSize === null ? (
            <ActivityIndicator size="small" color={textHighlighted} />
          ) : (
            <Text style={{ color: textHighlighted }}>{getFormattedFileSize({ size: cacheSize })}</Text>
          )
        }
        onPress={askToDelete}
      />
      {AppConfig.ShowSentryDebugOptions && (
        <>
          <SettingsListRow
            text="Throw JavaScript Exception"
            icon={{ type: 'ion', name: 'md-flame' }}
            onPress={() => crash.testCrash('script')}
          />
          <SettingsListRow
            text="Throw Native Exception"
            icon={{ type: 'ion', name: 'md-nuclear' }}
            onPress={() => crash.testCrash('native')}
          />
        </>
      )}
    </SettingsPage>
  );
}
