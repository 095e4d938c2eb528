import type { PlainThunk, Thunk, ThunkResult } from '@/client/actions/types';
import { addChannelMember, getChannelStats, removeChannelMember } from '@/entities/channels/actions';

/** Asks for all of them at once, and answers how each went, in their order. */
const forEachMember =
  (act: (channelId: string, userId: string) => Thunk) =>
  (channelId: string, userIds: readonly string[]): PlainThunk<Promise<ThunkResult[]>> =>
  async (dispatch) => {
    const results = await Promise.all(userIds.map((userId) => dispatch(act(channelId, userId))));
    // Some may have been in the channel already, or gone.
    void dispatch(getChannelStats(channelId));
    return results;
  };

export const handleAddChannelMembers = forEachMember((channelId, userId) => addChannelMember(channelId, userId));
export const handleRemoveChannelMembers = forEachMember((channelId, userId) => async (dispatch) => {
  const result = await dispatch(removeChannelMember(channelId, userId));
  // Somebody else has taken them out meanwhile, or an earlier try has and its answer got lost.
  return result.error?.status_code === 404 ? { data: true } : result;
});
