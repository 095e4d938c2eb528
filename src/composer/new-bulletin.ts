import { batchActions } from '@/client/actions/batch';
import type { PlainThunk } from '@/client/actions/types';
import { ViewTypes } from '@/client/constants/views';
import { forgetPicked } from '@/entities/files/picked';
import { NEW_BULLETIN } from '@/shell/chat/drafts';
import { getThreadDraft } from '@/shell/chat/selectors';
import type { DraftFile, StoreState } from '@/store/state';

/** What the server has refused waits here, out of the way of what is being written, until the composer opens. */
const REFUSED_BULLETIN = 'refused-bulletin';

/** Whom it is for is not kept: that is chosen anew each time, so that no words go to people whom an earlier text was for. */
type Bulletin = { title: string; message: string; files: DraftFile[] };

const EMPTY: Bulletin = { title: '', message: '', files: [] };

function getBulletin(state: StoreState, rootId: string): Bulletin {
  const { draft, files, bulletin } = getThreadDraft(state, rootId);
  return { title: bulletin?.title ?? '', message: draft, files };
}

const changeWords = (rootId: string, { title, message }: Bulletin) => ({
  type: ViewTypes.COMMENT_DRAFT_CHANGED,
  rootId,
  draft: message,
  bulletin: { title },
});

const keep = (rootId: string, bulletin: Bulletin) =>
  batchActions([
    { type: ViewTypes.SET_COMMENT_DRAFT, rootId, draft: bulletin.message, files: bulletin.files },
    changeWords(rootId, bulletin),
  ]);

const hasWords = ({ title, message }: Bulletin): boolean => Boolean(title || message);

/** There is room for one bulletin: the words of the second go below those of the first. */
function join(first: Bulletin, second: Bulletin): Bulletin {
  const files = [...first.files, ...second.files];
  if (!hasWords(first)) return { ...second, files };
  const message = [first.message, second.title, second.message].filter(Boolean).join('\n');
  return { title: first.title, message, files };
}

/** Keeps what the server has refused, before what is kept already. */
export const takeBackBulletin =
  (title: string, message: string, files: DraftFile[]): PlainThunk =>
  (dispatch, getState) => {
    const kept = getBulletin(getState(), REFUSED_BULLETIN);
    dispatch(keep(REFUSED_BULLETIN, join({ title, message, files }, kept)));
  };

export const getNewBulletinTitle = (state: StoreState): string => getBulletin(state, NEW_BULLETIN).title;

/** Like all that is written it is in the store at once, so that nothing is lost when the page or the app ends. */
export const changeBulletinTitle =
  (title: string): PlainThunk =>
  (dispatch, getState) =>
    dispatch(changeWords(NEW_BULLETIN, { ...getBulletin(getState(), NEW_BULLETIN), title }));

/** Goes along with the post that it becomes. */
export const endBulletin = () => changeWords(NEW_BULLETIN, EMPTY);

/** The composer opens with what was refused, and with what was left in it. */
export const openBulletin = (): PlainThunk => (dispatch, getState) => {
  const refused = getBulletin(getState(), REFUSED_BULLETIN);
  dispatch(keep(NEW_BULLETIN, join(refused, getBulletin(getState(), NEW_BULLETIN))));
  dispatch(keep(REFUSED_BULLETIN, EMPTY));
};

/** The composer closes. A photo stays only with the words that it belongs to. */
export const closeBulletin = (): PlainThunk => (dispatch, getState) => {
  const left = getBulletin(getState(), NEW_BULLETIN);
  if (hasWords(left)) return;
  dispatch(keep(NEW_BULLETIN, EMPTY));
  void forgetPicked(left.files);
};
