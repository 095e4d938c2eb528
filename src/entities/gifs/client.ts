import { buildQueryString } from '@/common/query';
import { AppConfig } from '@/config';
import { createFetch } from '@/platform/http';
import type { GifRecord } from '@/store/state';

/** What the service declines comes with a message in place of GIFs. */
type Declined = { errorMessage?: string };
export type GifPage = Declined & { gifItems?: GifRecord[]; found?: number; cursor?: string };
export type GifCategories = { tags?: { tag: string; gifItems: GifRecord[] }[]; cursor?: string };

type GifRequest = {
  api?: string;
  endpoint: string;
  query?: Record<string, string | number | undefined>;
  /** Sent as JSON. Without it the request only reads. */
  payload?: object;
};

const OAUTH = '/oauth';
const UNAUTHORIZED = 401;
/** A token runs out now and then, but not twice within one request. */
const RETRY_LIMIT = 2;

const send = createFetch({ timeout: 30_000 });

class RefusedError extends Error {
  constructor(readonly status: number) {
    super(`The GIF service answered with status ${status}.`);
  }
}

/** The service that has the GIFs. It has nothing to do with the server, and its own kind of login. */
export class GifServiceClient {
  private readonly login: { client_id: string; client_secret: string };
  private accessToken = '';

  constructor(clientId: string, clientSecret: string) {
    this.login = { client_id: clientId, client_secret: clientSecret };
  }

  async authenticate(): Promise<void> {
    const { access_token } = await this.request<{ access_token: string }>({
      api: OAUTH,
      endpoint: '/token',
      payload: { ...this.login, grant_type: 'client_credentials' },
    });
    this.accessToken = access_token;
  }

  search = (query: { search_text: string; count: number; start: number }) =>
    this.request<GifPage>({ endpoint: '/search', query });
  getTrendingCategories = (query: { tagName: string; gifCount: number; cursor?: string }) =>
    this.request<GifPage>({ endpoint: '/trending', query });
  getCategories = (query: { count?: number; cursor?: string }) =>
    this.request<GifCategories>({ endpoint: '/categories', query });
  searchById = (query: { id: string }) => this.request<{ gifItem: GifRecord }>({ endpoint: '/gif', query });

  /** A token that is no longer taken is renewed, and the request sent again. */
  private async request<T>(request: GifRequest, counter = 0): Promise<T> {
    if (counter >= RETRY_LIMIT) throw new Error('Retry limit reached');
    try {
      return await this.sendOnce<T>(request);
    } catch (error) {
      const isRefused = error instanceof RefusedError && error.status === UNAUTHORIZED;
      if (!isRefused || request.api === OAUTH) throw error;
    }
    await this.authenticate();
    return this.request<T>(request, counter + 1);
  }

  private async sendOnce<T>({ api = '/v1', endpoint, query = {}, payload }: GifRequest): Promise<T> {
    const given = Object.fromEntries(Object.entries(query).filter(([, value]) => value !== undefined));
    const answer = await send(AppConfig.GifServiceUrl + api + endpoint + buildQueryString(given), {
      method: payload ? 'post' : 'get',
      headers: {
        ...(this.accessToken && { Authorization: `Bearer ${this.accessToken}` }),
        ...(payload && { 'Content-Type': 'application/json' }),
      },
      body: payload && JSON.stringify(payload),
    });
    if (answer.status >= 400) throw new RefusedError(answer.status);
    return answer.json();
  }
}

let current: { clientId: string; clientSecret: string; client: GifServiceClient } | undefined;

/** The server's own keys go before those that the app was built with. A client keeps its token for later requests. */
export function getGifServiceClient(serverKey = '', serverSecret = ''): GifServiceClient {
  const hasServerKeys = serverKey !== '' && serverSecret !== '';
  const clientId = hasServerKeys ? serverKey : AppConfig.GifServiceApiKey;
  const clientSecret = hasServerKeys ? serverSecret : AppConfig.GifServiceApiSecret;
  if (current?.clientId !== clientId || current.clientSecret !== clientSecret) {
    current = { clientId, clientSecret, client: new GifServiceClient(clientId, clientSecret) };
  }
  return current.client;
}
