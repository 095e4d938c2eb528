import { type ReactElement, useEffect, useMemo } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { Preferences } from '@/client/constants/preferences';
import { ViewTypes } from '@/client/constants/views';
import type { PostRecord } from '@/client/records';
import { lazily } from '@/common/lazily';
import { getRedirectLocation } from '@/entities/general/server';
import { getExpandedLink, getOpenGraphMetadataForUrl } from '@/entities/posts/selectors';
import { get, getBool } from '@/entities/preferences/selectors';
import { readAttachments } from '@/posts/attachments/read';
import { LinkImageEmbed } from '@/posts/embeds/LinkImageEmbed';
import { LinkPreviewCard } from '@/posts/embeds/LinkPreviewCard';
import { VideoEmbed } from '@/posts/embeds/VideoEmbed';
import { type Embed, getEmbeds, isPictureLink } from '@/posts/parts/embeds';
import type { PostPartProps } from '@/posts/parts/PostParts';
import type { StoreState } from '@/store/state';
import { extractFirstLink, isYoutubeLink } from '@/ui/links/urls';

/** Few messages have any, and they bring menus and buttons along. */
const MessageAttachmentList = lazily(
  async () => (await import('@/posts/attachments/MessageAttachmentList')).MessageAttachmentList,
);

export type PostAdditionalContentProps = PostPartProps & {
  /** Given when the message is only the address of the picture or video: the address and the time, to stand in for it. */
  fallback?: ReactElement | null;
  /** Given with `fallback`, to stand on the picture. */
  time?: ReactElement | null;
};

function shouldShowPages(state: StoreState, { props }: PostRecord): boolean {
  if (props?.remove_link_preview === 'true') return false;
  const feature = `${ViewTypes.FEATURE_TOGGLE_PREFIX}${ViewTypes.EMBED_PREVIEW}`;
  return (
    get(state, Preferences.CATEGORY_ADVANCED_SETTINGS, feature, 'false') !== 'false' ||
    getBool(state, Preferences.CATEGORY_DISPLAY_SETTINGS, ViewTypes.LINK_PREVIEW_DISPLAY, true)
  );
}

/** Where the first link of a message leads: one that is no picture or video itself may be a short one for those. */
function useLocation(post: PostRecord, link: string): string | undefined {
  const dispatch = useDispatch<Dispatch>();
  const location = useSelector((state: StoreState) => getExpandedLink(state, link));
  const isAsked = link !== '' && location === undefined && !isPictureLink(post, link) && !isYoutubeLink(link);
  useEffect(() => {
    if (isAsked) void dispatch(getRedirectLocation(link));
  }, [dispatch, isAsked, link]);
  return location || undefined;
}

/** What a message brings along by its first link or by an integration. */
export function PostAdditionalContent({ fallback, time, ...part }: PostAdditionalContentProps) {
  const { post, place } = part;
  const link = useMemo(() => extractFirstLink(post.message), [post.message]);
  const location = useLocation(post, link);
  const openGraphData = useSelector((state: StoreState) => getOpenGraphMetadataForUrl(state, link));
  const showLinkPreviews = useSelector((state: StoreState) => shouldShowPages(state, post));
  const attachments = useMemo(() => readAttachments(post.props), [post.props]);
  const embeds = getEmbeds({
    post,
    link,
    location,
    hasPreview: openGraphData !== undefined,
    hasAttachments: attachments.length > 0,
    // The card of a bulletin tells of its link itself.
    showLinkPreviews: showLinkPreviews && place !== 'card',
  });

  /** Each stands in for the one before when that cannot be shown. */
  const render = ([embed, ...others]: Embed[]): ReactElement | null => {
    const shown = location ?? link;
    switch (embed) {
      case 'video':
        return <VideoEmbed {...part} link={link} location={shown} time={time} missing={fallback} />;
      case 'picture':
        return (
          <LinkImageEmbed
            {...part}
            uri={shown}
            imageMetadata={post.metadata?.images?.[shown] ?? post.metadata?.images?.[link]}
            time={time}
            missing={render(others)}
          />
        );
      case 'attachments':
        return (
          <>
            {fallback}
            <MessageAttachmentList {...part} attachments={attachments} />
          </>
        );
      case 'page':
        return (
          <>
            {fallback}
            <LinkPreviewCard
              {...part}
              link={link}
              openGraphData={openGraphData}
              imagesMetadata={post.metadata?.images}
            />
          </>
        );
      default:
        return fallback ?? null;
    }
  };
  return render(embeds);
}
