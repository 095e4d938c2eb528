import type { Dict, ImageDimensions, OpenGraphRecord, PostEmbed } from '@/client/records';
import { articles, pressArticle } from '../seed/texts';
import type { World } from '../world';
import { contentData, frameCount, isGif, ownSize, picture } from './pictures';

const PRESS = 'https://press.example/remote-week';

/** The path on this server that a link leads to, whichever of its two names the link uses. */
function ownPath(world: World, link: string): string | undefined {
  if (!URL.canParse(link)) return undefined;
  const url = new URL(link);
  const own = new URL(world.address);
  const local = ['localhost', '127.0.0.1', own.hostname].includes(url.hostname);
  return local && url.port === own.port && url.protocol === own.protocol ? url.pathname : undefined;
}

/** Where a short link leads; any other link leads to itself. */
export function redirectOf(world: World, link: string): string {
  const name = /^\/go\/([^/]+)$/.exec(ownPath(world, link) ?? '')?.[1];
  return name === undefined ? link : `${new URL(link).origin}/pages/articles/${name}.html`;
}

export function openGraph(world: World, link: string): OpenGraphRecord {
  const target = redirectOf(world, link);
  const name = /^\/pages\/articles\/([^/]+)\.html$/.exec(ownPath(world, target) ?? '')?.[1] ?? '';
  const article = target === PRESS ? pressArticle : Object.hasOwn(articles, name) ? articles[name] : undefined;
  if (!article) return {};
  const images = article.picture ? [describePicture(world, article.picture)] : [];
  const { title, description, site: site_name } = article;
  return { url: link, type: 'article', title, site_name, description, images };
}

function describePicture(world: World, name: string) {
  return { url: `${world.address}/content/${name}`, ...ownSize(picture(name)) };
}

/** What the server tells about the first link of a message, as far as it knows the link. */
export function describeLinks(world: World, message: string): { embeds: PostEmbed[]; images: Dict<ImageDimensions> } {
  const link = /(?:^|\s)(https?:\/\/[^\s)]*[\w/=-])/.exec(message)?.[1];
  if (!link) return { embeds: [], images: {} };
  const name = /^\/content\/(.+\.(?:png|gif))$/.exec(ownPath(world, link) ?? '')?.[1];
  const data = name && contentData(decodeURI(name));
  if (data) {
    const gif = isGif(data);
    const kind = { format: gif ? 'gif' : 'png', frame_count: gif ? frameCount(data) : 0 };
    const images = { [link]: { ...ownSize(data), ...kind } };
    return { embeds: [{ type: 'image', url: link }], images };
  }
  const page = openGraph(world, link);
  if (!page.url) return { embeds: [{ type: 'link', url: link }], images: {} };
  const images = (page.images ?? []).map(({ url, width = 0, height = 0 }) => {
    return [url, { width, height, format: 'png', frame_count: 0 }] as const;
  });
  return { embeds: [{ type: 'opengraph', url: link, data: page }], images: Object.fromEntries(images) };
}
