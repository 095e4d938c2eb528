// Where messages are read, written and found. Loaded as one, these screens keep what they share to themselves. It would
// otherwise be among what every start loads.
export { BulletinAdd } from '@/board/add/BulletinAdd';
export { BulletinDetail } from '@/board/thread/BulletinDetail';
export { PublicChannelList } from '@/channels/list/PublicChannelList';
export { ChannelPeek } from '@/channels/peek/ChannelPeek';
export { Channel } from '@/channels/screen/Channel';
export { TopicFullList } from '@/companies/TopicFullList';
export { InteractiveDialog } from '@/composer/dialogs/InteractiveDialog';
export { EditPost } from '@/composer/edit/EditPost';
export { AddReaction } from '@/composer/emoji/AddReaction';
export { GifSearch } from '@/composer/gifs/GifSearch';
export { StickerMarket } from '@/composer/stickers/StickerMarket';
export { LongPost } from '@/posts/long/LongPost';
export { PostOptions } from '@/posts/options/PostOptions';
export { ReactionList } from '@/posts/reactions/ReactionList';
export { ReportPost } from '@/posts/report/ReportPost';
export { ChannelSuggestion } from '@/search/ChannelSuggestion';
export { FlaggedPosts } from '@/search/posts/FlaggedPosts';
export { Permalink } from '@/search/posts/Permalink';
export { PinnedPosts } from '@/search/posts/PinnedPosts';
export { RecentMentions } from '@/search/posts/RecentMentions';
export { Search } from '@/search/Search';
