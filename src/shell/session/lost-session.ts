import type { GetState, PlainThunk } from '@/client/actions/types';
import { toError } from '@/common/errors';
import { StoreHolder } from '@/common/store-holder';
import { getErrorText } from '@/i18n/errors';
import type { MessageId } from '@/i18n/formatter';
import { createIntl, type IntlShape } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { copyText } from '@/platform/sharing';
import { getCurrentLocale } from '@/shell/device/locale';
import { getWritten } from '@/store/persistence/written';
import type { StoreState } from '@/store/state';

/** What the person has written and the server has not got, as one text, with the names of its files. */
function getWrittenText(state: StoreState): string {
  const { unsent, drafts, replies } = getWritten(state);
  const posts = Object.values(unsent).sort((a, b) => a.create_at - b.create_at);
  const entries = [...Object.values(drafts), ...Object.values(replies)];
  const texts = [
    ...posts.map(({ title, message }) => [title, message]),
    ...entries.map(({ bulletin, draft, files }) => [bulletin?.title, draft, ...(files ?? []).map(({ name }) => name)]),
  ];
  return texts.flatMap((parts) => parts.filter((part) => part?.trim()).join('\n') || []).join('\n\n');
}

/** In a browser the person may have written it in another tab. */
const gatherWrittenText = async (getState: GetState): Promise<string> => {
  await StoreHolder.persistor?.gather().catch((error) => console.warn('Other pages could not be asked', error));
  return getWrittenText(getState());
};

/** Whether the sign-out may empty all. Who has written something that nobody has got yet is shown it and asked. */
export const confirmSignOut = (): PlainThunk<Promise<boolean>> => async (_dispatch, getState) => {
  const text = await gatherWrittenText(getState);
  if (!text) return true;
  const intl = createIntl(getCurrentLocale(getState()));
  const say = (id: MessageId) => intl.formatMessage({ id });
  return new Promise((answer) =>
    alert(say('mobile.logout.are_you_sure'), `${say('mobile.post.failed_delete')}\n\n${text}`, [
      { text: say('mobile.post.cancel'), style: 'cancel', onPress: () => answer(false) },
      { text: say('navbar_dropdown.logout'), style: 'destructive', onPress: () => answer(true) },
    ]),
  );
};

/** Resolves once the person goes on. Until then what was written can be copied. */
function letCopy(getState: GetState, intl: IntlShape, title: string, message: string, goOn: string): Promise<void> {
  return new Promise((resolve) => {
    const copy = async () => {
      try {
        await copyText(await gatherWrittenText(getState));
        resolve();
      } catch (error) {
        alert('', getErrorText(intl, toError(error)));
        ask();
      }
    };
    const ask = () =>
      alert(title, message, [
        // The first one has the focus, and the person may be in the middle of a word.
        { text: intl.formatMessage({ id: 'mobile.post_info.copy_text' }), onPress: () => void copy() },
        { text: goOn, onPress: () => resolve() },
      ]);
    ask();
  });
}

/** Says that the session has ended. Who has written something may copy it first: the sign-out that follows empties all. */
export const tellOfLostSession = (): PlainThunk<Promise<void>> => async (_dispatch, getState) => {
  const intl = createIntl(getCurrentLocale(getState()));
  const say = (id: MessageId) => intl.formatMessage({ id });
  const title = say('mobile.authentication_error.title');
  const message = say('mobile.authentication_error.message');
  if (await gatherWrittenText(getState)) await letCopy(getState, intl, title, message, say('navbar_dropdown.logout'));
  else alert(title, message);
};

/** The same before a relaunch that keeps nothing of what was written. */
export const tellOfLostWords =
  (intl: IntlShape): PlainThunk<Promise<void>> =>
  async (_dispatch, getState) => {
    const text = await gatherWrittenText(getState);
    const say = (id: MessageId) => intl.formatMessage({ id });
    const message = `${say('mobile.post.failed_delete')}\n\n${text}`;
    if (text)
      await letCopy(getState, intl, say('mobile.error_handler.title'), message, say('mobile.error_handler.button'));
  };
