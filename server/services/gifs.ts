import { ApiError, notFound } from '../errors';
import { type Call, open, type Routes } from '../http';
import { newId } from '../ids';
import { ownSize, picture } from './pictures';

const COUNTS: Record<string, number> = { trending: 40, office: 10, coffee: 10, friday: 10 };
const TAGS = Object.keys(COUNTS);

const item = (call: Call, gifId: string) => {
  const name = `gifs/${(Number(gifId.replace(/\D/g, '')) % 10) + 1}.gif`;
  return { gifId, ...ownSize(picture(name)), max1mbGif: `${call.address}/content/${name}?gif=${gifId}` };
};

const tagged = (tag: string) =>
  Array.from({ length: COUNTS[tag] ?? 0 }, (_, index) => `${tag}${String(index + 1).padStart(2, '0')}`);

/** Every word finds something, except the one that a test uses to find nothing. */
function found(text: string): string[] {
  const word = text.trim().toLowerCase();
  if (word === 'nothing') return [];
  return TAGS.includes(word) ? tagged(word) : TAGS.flatMap(tagged);
}

function needToken({ world, authorization }: Call): void {
  if (!world.gifTokens.has(authorization)) throw new ApiError(401, 'local.gif_token', 'The token is not valid.');
}

const part = <T>(call: Call, list: T[], count: number) => {
  const start = call.number('cursor', 0);
  return { part: list.slice(start, start + count), cursor: start + count < list.length ? String(start + count) : '' };
};

const behindToken = (handler: (call: Call) => unknown) =>
  open((call) => {
    needToken(call);
    return handler(call);
  });

export const gifRoutes: Routes = {
  'POST /gifs/oauth/token': open(({ world, body }) => {
    const known = body.text('client_id') !== '' && body.text('client_secret').length === 64;
    if (!known || body.text('grant_type') !== 'client_credentials') {
      throw new ApiError(401, 'local.gif_client', 'The client is not known.');
    }
    const access_token = newId();
    world.gifTokens.add(access_token);
    return { access_token, token_type: 'Bearer' };
  }),
  'GET /gifs/v1/search': behindToken((call) => {
    const all = found(call.query.get('search_text') ?? '');
    const start = call.number('start', 0);
    const gifItems = all.slice(start, start + call.number('count', 20)).map((id) => item(call, id));
    return { gifItems, found: all.length };
  }),
  'GET /gifs/v1/trending': behindToken((call) => {
    const ids = tagged(call.query.get('tagName') || 'trending');
    const { part: page, cursor } = part(call, ids, call.number('gifCount', 20));
    return { gifItems: page.map((id) => item(call, id)), cursor };
  }),
  'GET /gifs/v1/categories': behindToken((call) => {
    const { part: page, cursor } = part(call, TAGS, call.number('count', 20));
    return {
      tags: page.map((tag) => ({
        tag,
        gifItems: tagged(tag)
          .slice(0, 1)
          .map((id) => item(call, id)),
      })),
      cursor,
    };
  }),
  'GET /gifs/v1/gif': behindToken((call) => {
    const id = call.query.get('id') ?? '';
    if (!TAGS.flatMap(tagged).includes(id)) throw notFound('There is no such GIF.');
    return { gifItem: item(call, id) };
  }),
};
