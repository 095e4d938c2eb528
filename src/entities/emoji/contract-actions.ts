import { EmojiTypes } from '@/client/action-types/emoji';
import { bindClientFunc } from '@/client/actions/helpers';
import { Client4 } from '@/client/client4';
import { done, request } from '@/entities/request';
import type { FilePart } from '@/platform/http';

// Operations that the app offers to callers outside its own screens.

export const createCustomEmoji = (emoji: { name: string; creator_id: string }, imageFile: FilePart) =>
  bindClientFunc({
    clientFunc: Client4.createCustomEmoji,
    onSuccess: EmojiTypes.RECEIVED_CUSTOM_EMOJI,
    params: [emoji, imageFile],
  });

export const getCustomEmoji = (emojiId: string) =>
  bindClientFunc({
    clientFunc: Client4.getCustomEmoji,
    onSuccess: EmojiTypes.RECEIVED_CUSTOM_EMOJI,
    params: [emojiId],
  });

export const deleteCustomEmoji = (emojiId: string) =>
  done(
    request({
      call: () => Client4.deleteCustomEmoji(emojiId),
      store: () => ({ type: EmojiTypes.DELETED_CUSTOM_EMOJI, data: { id: emojiId } }),
    }),
  );
