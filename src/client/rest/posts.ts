import type {
  ChannelUnread,
  FileInfo,
  OpenGraphRecord,
  OrderedPosts,
  PostActionAnswer,
  PostRecord,
  ReactionRecord,
  SearchedPosts,
  SearchParams,
  StatusOk,
  UploadedFiles,
} from '@/client/records';
import type { FormBody, RestCore } from '@/client/rest/rest-core';
import { segment } from '@/client/rest/routes';
import { buildQueryString } from '@/common/query';

export const DEFAULT_LIMIT_BEFORE = 30;
export const DEFAULT_LIMIT_AFTER = 30;

type PostPatch = Partial<PostRecord> & { id: string };

/** An empty page may come without its members, or with null for them. Nothing lies beyond it then. */
const whole = async <Page extends OrderedPosts>(answer: Promise<Page>): Promise<Page> => {
  const page = await answer;
  const { order, posts, next_post_id, prev_post_id } = page;
  if (order?.length && posts) return page;
  return {
    ...page,
    order: order ?? [],
    posts: posts ?? {},
    next_post_id: next_post_id ?? '',
    prev_post_id: prev_post_id ?? '',
  };
};

export const postOperations = (rest: RestCore) => {
  const getPage = (url: string) => whole(rest.get<OrderedPosts>(url));
  const page = (channelId: string, query: Record<string, string | number | boolean>) =>
    getPage(`${rest.getChannelRoute(channelId)}/posts${buildQueryString(query)}`);
  const search = (teamId: string, params: SearchParams) =>
    whole(rest.post<SearchedPosts>(`${rest.getTeamRoute(teamId)}/posts/search`, params));

  const doPostActionWithCookie = (postId: string, actionId: string, actionCookie?: string, selectedOption = '') => {
    const event = selectedOption ? 'menu_selected' : 'button_clicked';
    rest.trackEvent('api', `api_interactive_messages_${event}`);
    return rest.post<PostActionAnswer>(`${rest.getPostRoute(postId)}/actions/${encodeURIComponent(actionId)}`, {
      selected_option: selectedOption,
      ...(actionCookie ? { cookie: actionCookie } : {}),
    });
  };

  return {
    createPost: (post: Partial<PostRecord>) => {
      rest.trackEvent('api', 'api_posts_create', { channel_id: post.channel_id });
      return rest.post<PostRecord>(rest.getPostsRoute(), post);
    },
    updatePost: (post: PostPatch) => rest.put<PostRecord>(rest.getPostRoute(post.id), post),
    patchPost: (patch: PostPatch) => rest.put<PostRecord>(`${rest.getPostRoute(patch.id)}/patch`, patch),
    getPost: (postId: string) => rest.get<PostRecord>(rest.getPostRoute(postId)),
    deletePost: (postId: string) => rest.delete<StatusOk>(rest.getPostRoute(postId)),
    getPostStats: (postId: string) => rest.get<unknown>(`${rest.getPostRoute(postId)}/stats`),
    getPostThread: (postId: string, fetchThreads = true) =>
      getPage(`${rest.getPostRoute(postId)}/thread${buildQueryString({ fetchThreads })}`),

    getPosts: (channelId: string, pageNumber = 0, perPage = 60, fetchThreads = true) =>
      page(channelId, { page: pageNumber, per_page: perPage, fetchThreads }),
    getPostsUnread: (
      channelId: string,
      userId: string,
      limitAfter = DEFAULT_LIMIT_AFTER,
      limitBefore = DEFAULT_LIMIT_BEFORE,
      fetchThreads = true,
    ) => {
      const query = buildQueryString({ limit_after: limitAfter, limit_before: limitBefore, fetchThreads });
      return getPage(`${rest.getUserRoute(userId)}/channels/${segment(channelId)}/posts/unread${query}`);
    },
    getPostsSince: (channelId: string, since: number, fetchThreads = true) => page(channelId, { since, fetchThreads }),
    getPostsBefore: (channelId: string, postId: string, pageNumber = 0, perPage = 60, fetchThreads = true) =>
      page(channelId, { before: postId, page: pageNumber, per_page: perPage, fetchThreads }),
    getPostsAfter: (channelId: string, postId: string, pageNumber = 0, perPage = 60, fetchThreads = true) =>
      page(channelId, { after: postId, page: pageNumber, per_page: perPage, fetchThreads }),
    getFlaggedPosts: (userId: string, channelId = '', teamId = '', pageNumber = 0, perPage = 60) => {
      const query = buildQueryString({
        channel_id: channelId,
        team_id: teamId,
        page: pageNumber,
        per_page: perPage,
      });
      return getPage(`${rest.getUserRoute(userId)}/posts/flagged${query}`);
    },
    getPinnedPosts: (channelId: string) => getPage(`${rest.getChannelRoute(channelId)}/pinned`),
    markPostAsUnread: (userId: string, postId: string) =>
      rest.post<ChannelUnread>(`${rest.getUserRoute(userId)}/posts/${segment(postId)}/set_unread`),
    pinPost: (postId: string) => rest.post<StatusOk>(`${rest.getPostRoute(postId)}/pin`),
    unpinPost: (postId: string) => rest.post<StatusOk>(`${rest.getPostRoute(postId)}/unpin`),
    reportPost: (postId: string, type: string) => rest.post<StatusOk>(`${rest.getPostRoute(postId)}/report`, { type }),

    addReaction: (userId: string, postId: string, emojiName: string) =>
      rest.post<ReactionRecord>(rest.getReactionsRoute(), {
        user_id: userId,
        post_id: postId,
        emoji_name: emojiName,
      }),
    removeReaction: (userId: string, postId: string, emojiName: string) =>
      rest.delete<StatusOk>(`${rest.getUserRoute(userId)}/posts/${segment(postId)}/reactions/${segment(emojiName)}`),
    getReactionsForPost: (postId: string) => rest.get<ReactionRecord[]>(`${rest.getPostRoute(postId)}/reactions`),

    searchPostsWithParams: search,
    searchPosts: (teamId: string, terms: string, isOrSearch: boolean) =>
      search(teamId, { terms, is_or_search: isOrSearch }),
    getOpenGraphMetadata: (url: string) => rest.post<OpenGraphRecord>(`${rest.getBaseRoute()}/opengraph`, { url }),
    doPostAction: (postId: string, actionId: string, selectedOption = '') =>
      doPostActionWithCookie(postId, actionId, '', selectedOption),
    doPostActionWithCookie,

    uploadFile: (form: FormBody, formBoundary?: string) =>
      rest.doFetch<UploadedFiles>(rest.getFilesRoute(), {
        method: 'post',
        body: form,
        ...(formBoundary ? { headers: { 'Content-Type': `multipart/form-data; boundary=${formBoundary}` } } : {}),
      }),
    getFileInfosForPost: (postId: string) => rest.get<FileInfo[]>(`${rest.getPostRoute(postId)}/files/info`),
    getFilePublicLink: (fileId: string) => rest.get<{ link: string }>(`${rest.getFileRoute(fileId)}/link`),
  };
};
