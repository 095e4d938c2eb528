import { useOneTask } from '@/common/useOneTask';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { useClose } from '@/platform/navigation';
import { useAskBeforeLeaving } from '@/ui/forms/useAskBeforeLeaving';
import { useBackPress } from '@/ui/screens/useBackPress';
import { inBrowser } from '@/ui/touch/environment';

/**
 * Escape and a reload are easily pressed once too often. In the browser neither takes away at once what has been changed
 * in a screen. The browser's Back is meant, so it asks.
 */
export function useKeepChanges(screenId: string, isChanged: boolean): void {
  const { formatMessage } = useIntl();
  const close = useClose();
  // A busy page hears of several presses at once, and asks once.
  const [, run] = useOneTask();
  const ask = () =>
    new Promise<void>((answer) =>
      alert(formatMessage({ id: 'mobile.logout.are_you_sure' }), undefined, [
        { text: formatMessage({ id: 'mobile.channel_info.alertNo' }), style: 'cancel', onPress: answer },
        { text: formatMessage({ id: 'mobile.channel_info.alertYes' }), onPress: () => answer(close()) },
      ]),
    );
  useAskBeforeLeaving(isChanged);
  useBackPress(screenId, inBrowser && isChanged, (byKey) => {
    if (!byKey) void run(ask);
  });
}
