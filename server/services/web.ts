import fs from 'node:fs';
import path from 'node:path';
import { gzipSync } from 'node:zlib';
import { notFound } from '../errors';
import { type Call, open, Reply, type Routes } from '../http';
import { sid } from '../ids';
import { signIn } from '../people';
import { typeOfName } from '../routes/files';
import { articles } from '../seed/texts';
import type { LocalServer } from '../server';
import { openGraph } from './links';
import { fileBelow, isGif, picture } from './pictures';

const HTML = 'text/html; charset=utf-8';
const escapeHtml = (text: string) => text.replace(/[&<>"]/g, (char) => `&#${char.charCodeAt(0)};`);

export const page = (title: string, body: string, head = '', status = 200): Reply =>
  new Reply(
    `<!doctype html><html lang="en"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title>${escapeHtml(title)}</title>${head}
<style>body{font:16px/1.5 sans-serif;max-width:40em;margin:2em auto;padding:0 1em}</style></head>
<body><h1>${escapeHtml(title)}</h1>${body}</body></html>`,
    HTML,
    { status },
  );

// --- The app itself ---

/** Names that hold a hash of the content never change what they stand for. */
const HASHED = /[.-][0-9a-f]{8,}\.\w+$|^\/_expo\/static\//;

const zippedFiles = new Map<string, Buffer>();

/** A first start on a slow line waits for a third of the bytes. Each file is zipped once, when it is first asked for. */
function zip(file: string): Buffer {
  const data = zippedFiles.get(file) ?? gzipSync(fs.readFileSync(file));
  zippedFiles.set(file, data);
  return data;
}

/** Any address that is nothing else belongs to the app. */
export function webPage({ options, appConfig }: LocalServer, call: Call): Reply {
  const name = decodeURIComponent(call.path);
  if (name === '/local-config.js') {
    const config = JSON.stringify({ ...localConfig(call), ...(options.test && { testing: true }), ...appConfig });
    const headers = { 'Cache-Control': 'no-store' };
    return new Reply(`globalThis.BREVLO_CONFIG = ${config};\n`, 'text/javascript; charset=utf-8', { headers });
  }
  if (/^\/(content|static)\//.test(name)) return contentFile(name);
  const folder = options.web;
  if (!folder) return page('Brevlo', '<p>The server runs without a build of the app.</p>');
  const file = name === '/' ? undefined : fileBelow(folder, name);
  if (file && path.basename(file) !== 'index.html') {
    const isHashed = HASHED.test(name);
    const type = typeOf(file);
    const headers = { 'Cache-Control': isHashed ? 'public, max-age=31536000, immutable' : 'no-cache' };
    const zipped = isHashed && /^(text|font)\/|javascript|json/.test(type) ? () => zip(file) : undefined;
    return new Reply(fs.readFileSync(file), type, { headers, zipped });
  }
  const index = fileBelow(folder, 'index.html');
  if (!index) throw notFound('The folder holds no build of the app.');
  const html = fs
    .readFileSync(index, 'utf8')
    .replace(/<script|<\/head>/i, '<script src="/local-config.js"></script>$&');
  return new Reply(html, HTML, { headers: { 'Cache-Control': 'no-cache' } });
}

const typeOf = (file: string) => {
  const type = typeOfName(file);
  return /^text\/|javascript|json/.test(type) ? `${type}; charset=utf-8` : type;
};

function contentFile(name: string): Reply {
  const data = picture(name.startsWith('/content/') ? name.slice('/content/'.length) : name.slice(1));
  return new Reply(data, isGif(data) ? 'image/gif' : 'image/png');
}

function localConfig({ address }: Call) {
  const { hostname, port } = new URL(address);
  const other = `http://${hostname === 'localhost' ? '127.0.0.1' : 'localhost'}:${port}`;
  const companies = `${address}/halvern`;
  return {
    DefaultServerUrl: address,
    JapanServerUrl: other,
    DefaultHalvernFrontendUrl: companies,
    DefaultHalvernBackendUrl: companies,
    TermConditionLink: `${address}/pages/terms.html`,
    PrivacyPolicyLink: `${address}/pages/privacy.html`,
    FbPageLink: `${address}/pages/social.html`,
    MobileClientUpgradeAndroidApkLink: `${address}/pages/store.html`,
    BannerImagesLink: `${address}/content/banners/v1/`,
    BannerImagesLinkJapan: `${address}/content/banners/japan/v1/`,
    IllustrationsLink: `${address}/content/illustrations/`,
    GuestUserId: sid('user', 'guest'),
    GuestToken: sid('toke', 'guest'),
    // Offered in place of the accounts that people have with other services.
    LocalAccounts: ['anna', 'ben', 'carl', 'new'],
    SentryEnabled: false,
    GifServiceUrl: `${address}/gifs`,
    VideoThumbnailHost: `${address}/content/video`,
  };
}

// --- Pages of others: articles, legal texts, the company service, web sign-in ---

const PAGES: Record<string, string> = {
  'terms.html': 'Terms and conditions',
  'privacy.html': 'Privacy policy',
  'social.html': 'Brevlo among friends',
  'store.html': 'Brevlo in the app store',
  'quiz.html': 'Friday Quiz',
};

const meta = (name: string, content = '') => `<meta property="og:${name}" content="${escapeHtml(content)}">`;

function articlePage(call: Call, file = ''): Reply {
  const name = file.replace(/\.html$/, '');
  if (name === 'bare') return page('A page without a description', '<p>Nothing is told about this page.</p>');
  const article = Object.hasOwn(articles, name) ? articles[name] : undefined;
  if (!article) return page('Not found', '<p>There is no such article.</p>', '', 404);
  const { title, site_name, description, images = [] } = openGraph(call.world, `${call.address}${call.path}`);
  const head = [
    meta('title', title),
    meta('type', 'article'),
    meta('site_name', site_name),
    meta('description', description),
    ...images.map(({ url }) => meta('image', url)),
  ].join('');
  return page(article.title, `<p>${escapeHtml(article.description)}</p>`, head);
}

const COMPANY_PAGES = [sid('team', 'tarnvik'), sid('team', 'quillmere')];

const SIGN_IN: Record<string, string> = {
  gitlab: '/signup/gitlab/complete',
  office365: '/signup/office365/complete',
  saml: '/login/sso/saml',
};

const signInPage = (service: string): Reply => {
  const target = SIGN_IN[service];
  if (!target) throw notFound('There is no such way to sign in.');
  const button = (value: string, text: string) => `<button name="choice" value="${value}">${text}</button> `;
  const buttons = button('anna', 'Continue as anna') + button('refuse', 'Refuse');
  const { data, type } = page('Sign in', `<form method="post" action="${target}">${buttons}</form>`);
  // As such services do: no other page may show this one and catch the clicks.
  return new Reply(data, type, { headers: { 'X-Frame-Options': 'DENY' } });
};

function completeSignIn(call: Call): Reply {
  const user = call.body.text('choice') === 'anna' ? call.world.userNamed('anna') : undefined;
  if (!user) {
    const error = { id: 'local.refused', message: 'You have refused to sign in.', status_code: 403 };
    return new Reply(`<!doctype html><body>${escapeHtml(JSON.stringify(error))}</body>`, HTML);
  }
  signIn(call, user);
  return page('Welcome', '<p>You are signed in.</p>');
}

export const pageRoutes: Routes = {
  'GET /pages/:name': open((_call, name = '') => {
    const title = Object.hasOwn(PAGES, name) ? PAGES[name] : undefined;
    return title ? page(title, `<p>${title}.</p>`) : page('Not found', '', '', 404);
  }),
  'GET /pages/articles/:name': open(articlePage),
  'GET /go/:name': open((_call, name = '') => {
    const headers = { Location: `/pages/articles/${encodeURIComponent(name)}.html` };
    return new Reply('', HTML, { status: 302, headers });
  }),
  'GET /halvern/api/v1/company/:team': open(({ world }, team = '') => {
    const name = world.teams.get(team)?.display_name;
    if (!name || !COMPANY_PAGES.includes(team)) throw notFound('This company has no page.');
    return { id: team, name };
  }),
  'GET /halvern/company/:team': open(({ world }, team = '') => {
    const company = world.teams.get(team);
    return company
      ? page(company.display_name, `<p>${escapeHtml(company.description)}</p>`)
      : page('Not found', '<p>There is no such company.</p>', '', 404);
  }),
  'GET /halvern/job/all-app': open(() =>
    page('Jobs', '<ul><li>Planner, Tarnvik Freight</li><li>Baker, Vessaly Foods</li></ul>'),
  ),
  'GET /oauth/:service/mobile_login': open((_call, service = '') => signInPage(service)),
  'GET /login/sso/saml': open(() => signInPage('saml')),
  'POST /login/sso/saml': open(completeSignIn),
  'POST /signup/:service/complete': open(completeSignIn),
};
