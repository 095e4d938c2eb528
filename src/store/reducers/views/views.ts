import { combine } from '@/store/reducers/create';
import { announcement } from '@/store/reducers/views/announcement';
import { channel } from '@/store/reducers/views/channel';
import { clientUpgrade } from '@/store/reducers/views/client-upgrade';
import { emoji } from '@/store/reducers/views/emoji';
import { extension } from '@/store/reducers/views/extension';
import { i18n } from '@/store/reducers/views/i18n';
import { post } from '@/store/reducers/views/post';
import { recentEmojis } from '@/store/reducers/views/recent-emojis';
import { recentStickers } from '@/store/reducers/views/recent-stickers';
import { root } from '@/store/reducers/views/root';
import { search } from '@/store/reducers/views/search';
import { selectServer } from '@/store/reducers/views/select-server';
import { sticker } from '@/store/reducers/views/sticker';
import { team } from '@/store/reducers/views/team';
import { thread } from '@/store/reducers/views/thread';
import { user } from '@/store/reducers/views/user';
import type { PartialState, ViewsState } from '@/store/state';

export const views = combine<ViewsState, NonNullable<PartialState['views']>>({
  announcement,
  channel,
  clientUpgrade,
  extension,
  i18n,
  recentEmojis,
  recentStickers,
  root,
  search,
  selectServer,
  team,
  thread,
  user,
  emoji,
  post,
  sticker,
});
