import { combine, keyReducer } from '@/store/reducers/create';
import type { PostsState } from '@/store/state';

export const posts = combine<PostsState>({
  posts: keyReducer<PostsState['posts']>({}, {}),
  pendingPostIds: keyReducer<string[]>([], {}),
  postsInChannel: keyReducer<PostsState['postsInChannel']>({}, {}),
  postsInThread: keyReducer<PostsState['postsInThread']>({}, {}),
  selectedPostId: keyReducer<string>('', {}),
  currentFocusedPostId: keyReducer<string>('', {}),
  reactions: keyReducer<PostsState['reactions']>({}, {}),
  openGraph: keyReducer<PostsState['openGraph']>({}, {}),
  messagesHistory: keyReducer<PostsState['messagesHistory']>({ messages: [], index: {} }, {}),
  expandedURLs: keyReducer<PostsState['expandedURLs']>({}, {}),
});
