import { GifTypes } from '@/client/action-types/emoji';
import type { Thunk } from '@/client/actions/types';
import type { Dict } from '@/client/records';
import { toError } from '@/common/errors';
import { getClient } from '@/entities/gifs/actions';
import { cacheGifs, updateSearchText } from '@/entities/gifs/changes';
import { getCachedGif } from '@/entities/gifs/selectors';
import { storing } from '@/entities/request';
import type { GifRecord } from '@/store/state';

// Operations that the app offers to callers outside its own screens.

// --- The search

export const selectSearchText = (searchText: string) => ({ type: GifTypes.SELECT_SEARCH_TEXT, searchText });
export const searchBarTextSave = (searchBarText: string) => ({ type: GifTypes.SAVE_SEARCH_BAR_TEXT, searchBarText });
export const searchPriorLocation = (priorLocation: unknown) => ({
  type: GifTypes.SAVE_SEARCH_PRIOR_LOCATION,
  priorLocation,
});
export const saveAppPropsRequest = (props: Dict<unknown>) => ({ type: GifTypes.SAVE_APP_PROPS, props });
export const searchTextUpdate = (text: string) => storing(updateSearchText(text));
export const saveSearchBarText = (text: string) => storing(searchBarTextSave(text));
export const saveSearchPriorLocation = (location: unknown) => storing(searchPriorLocation(location));

/** Signs in to the service meanwhile, so that the first search need not wait for that. */
export const saveAppProps =
  (props: Dict<unknown>): Thunk<true> =>
  async (dispatch, getState) => {
    // A search signs in by itself and tells what is wrong.
    getClient(getState())
      .authenticate()
      .catch(() => {});
    return dispatch(storing(saveAppPropsRequest(props)));
  };

// --- Single GIFs

export const cacheRequest = () => ({ type: GifTypes.CACHE_REQUEST, payload: { updating: true } });
export const requestSearchById = (gifId: string) => ({ type: GifTypes.SEARCH_BY_ID_REQUEST, payload: { gifId } });
export const receiveSearchById = (gifId: string, gifItem: GifRecord) => ({
  type: GifTypes.SEARCH_BY_ID_SUCCESS,
  payload: { gifId, gifItem },
});
export const errorSearchById = (err: unknown, gifId: string) => ({ type: GifTypes.SEARCH_BY_ID_FAILURE, err, gifId });
export const cacheGifsRequest = (gifs: readonly GifRecord[]) => storing(cacheRequest(), cacheGifs(gifs));

export const searchById =
  (gifId: string): Thunk<GifRecord> =>
  async (dispatch, getState) => {
    dispatch(requestSearchById(gifId));
    try {
      const { gifItem } = await getClient(getState()).searchById({ id: gifId });
      dispatch(receiveSearchById(gifId, gifItem));
      await dispatch(cacheGifsRequest([gifItem]));
      return { data: gifItem };
    } catch (thrown) {
      dispatch(errorSearchById(thrown, gifId));
      return { error: toError(thrown) };
    }
  };

export const searchByIdIfNeeded =
  (gifId: string): Thunk<GifRecord> =>
  async (dispatch, getState) => {
    const known = getCachedGif(getState(), gifId);
    return known ? { data: known } : dispatch(searchById(gifId));
  };
