// What each picture file shows. Paths of PICTURES lie under assets/images, those for the server under server/assets.
import fs from 'node:fs';
import { banner, COLORS, glyph, icon, lottie, square, svg, wide } from './draw.mjs';

const { grey, line, main, soft, sun, white } = COLORS;
const BLACK = '#000000';

const one = (name, size, color = BLACK, drawn = size) => {
  const at = (size - drawn) / 2;
  return svg(size, size, glyph(name, at, at, drawn, color));
};

/** As large as the viewer shows them. */
const fileIcon = (name) =>
  svg(90, 120, glyph(name, 0, 0, 256, BLACK), name === 'git-diff' ? '0 0 256 256' : '14 18 220 220');

const LOGO = JSON.parse(fs.readFileSync('assets/source/icon-font.json', 'utf8'))
  .find(({ name }) => name === 'zarn-logo-filled')
  .svg.match(/ d="([^"]+)"/)[1];
const logo = (size, color, drawn = size) =>
  `<path transform="translate(${(size - drawn) / 2} ${(size - drawn) / 2}) scale(${drawn / 25})" fill-rule="evenodd" fill="${color}" d="${LOGO}"/>`;
const tile = (size, drawn, ground = main) =>
  svg(size, size, `<rect width="${size}" height="${size}" fill="${ground}"/>${logo(size, white, drawn)}`);

const person = (ground, color, round) =>
  svg(
    128,
    128,
    `${round ? `<circle cx="64" cy="64" r="64" fill="${ground}"/>` : `<rect width="128" height="128" fill="${ground}"/>`}${glyph('user/fill', 20, 20, 88, color)}`,
  );

/** A star cut out of a square: what lies behind the picture fills the star. */
const starHole = (size, ground, drawn = size) => {
  const star = fs
    .readFileSync('node_modules/@phosphor-icons/core/assets/fill/star-fill.svg', 'utf8')
    .match(/ d="([^"]+)"/)[1];
  const scale = drawn / 256;
  const at = (size - drawn) / 2 / scale;
  const edge = size / scale;
  return svg(
    size,
    size,
    `<g transform="scale(${scale}) translate(${at} ${at})">` +
      `<path fill="${ground}" fill-rule="evenodd" d="M${-at},${-at}h${edge}v${edge}h${-edge}Z${star}"/>` +
      `<path fill="none" stroke="#FFAA00" stroke-width="${1 / scale}" d="${star}"/></g>`,
  );
};

const themeThumbnail = (ground, bar, ink) =>
  svg(
    150,
    200,
    `<rect width="150" height="200" rx="10" fill="${ground}"/><path d="M0,10A10,10,0,0,1,10,0H140A10,10,0,0,1,150,10V30H0Z" fill="${main}"/>` +
      [48, 86, 124]
        .map(
          (y) =>
            `<circle cx="24" cy="${y + 12}" r="10" fill="${bar}"/><rect x="42" y="${y + 3}" width="70" height="7" rx="3.5" fill="${ink}"/><rect x="42" y="${y + 15}" width="92" height="6" rx="3" fill="${bar}"/>`,
        )
        .join('') +
      `<rect y="168" width="150" height="1" fill="${bar}"/>` +
      [28, 59, 91, 122].map((x, index) => `<circle cx="${x}" cy="184" r="6" fill="${index ? bar : sun}"/>`).join(''),
  );

const bars = (color) =>
  svg(
    382,
    56,
    [
      [0, 153],
      [20, 382],
      [40, 267],
    ]
      .map(([y, width]) => `<rect y="${y}" width="${width}" height="12" rx="6" fill="${color}"/>`)
      .join(''),
  );

const FILE_KINDS = {
  audio: 'file-audio',
  code: 'file-code',
  image: 'file-image',
  generic: 'file',
  patch: 'git-diff',
  pdf: 'file-pdf',
  ppt: 'file-ppt',
  excel: 'file-xls',
  text: 'file-txt',
  video: 'file-video',
  word: 'file-doc',
};

export const PICTURES = {
  ...Object.fromEntries(Object.entries(FILE_KINDS).map(([kind, name]) => [`icons/${kind}.png`, fileIcon(name)])),
  'icons/webhook.jpg': svg(
    128,
    128,
    `<rect width="128" height="128" fill="${line}"/>${glyph('webhooks-logo', 24, 24, 80, white)}`,
  ),
  'thumb.png': one('image-square', 80, BLACK, 48),
  'broken-image.png': one('image-broken', 24, grey),
  'post_header/pin.png': one('push-pin/fill', 11),
  'post_header/flag.png': one('flag/fill', 11),
  'no_results/pin.png': one('push-pin', 37),
  'seen_indicator.png': one('eye', 15),
  'attach_icon.png': one('paperclip', 22, grey),
  'keyboard_icon.png': one('keyboard', 22, grey),
  'sticker_icon.png': one('sticker', 22, grey),
  'photo_icon.png': one('image', 22, grey),
  'gif_icon.png': one('gif', 22, grey),
  'trending_icon.png': one('smiley-sticker', 22, grey),
  'send_icon.png': one('paper-plane-right/fill', 22, main),
  'flash_message_icon/info.png': one('info', 24, white),
  'flash_message_icon/alert-triangle.png': one('warning', 24, white),
  'flash_message_icon/alert-circle.png': one('warning-circle', 24, white),
  'flash_message_icon/checkmark-circle.png': one('check-circle', 24, white),
  'profile_icon.png': one('user-circle', 24, grey),
  'icon-globe-inactive.png': one('briefcase', 24, '#ADADAD'),
  'icon-globe-active.png': one('briefcase/fill', 24, sun),
  'icon-dm-inactive.png': one('bell', 24, '#ADADAD'),
  'icon-dm-active.png': one('bell/fill', 24, sun),
  'player/play.png': one('play/fill', 22, white),
  'player/pause.png': one('pause/fill', 22, white),
  'player/replay.png': one('arrow-counter-clockwise', 22, white),
  'player/full-screen.png': one('arrows-out', 22, white),
  'youtube-play-icon.png': one('play-circle/fill', 48, white),
  'theme/light.png': themeThumbnail('#FFFFFF', '#E3E3E3', '#ADADAD'),
  'theme/dark.png': themeThumbnail('#262626', '#454545', '#757575'),
  'verified-badge.png': one('seal-check/fill', 14, '#1FB6FF'),
  'social/gitlab.png': one('gitlab-logo-simple/fill', 18, white),
  'social/google.png': one('google-logo/bold', 24, '#5383EC'),
  'star/star-light.png': starHole(24, '#FFFFFF'),
  'star/star-dark.png': starHole(24, '#262626'),
  'star/star-padded-light.png': starHole(48, '#FFFFFF', 36),
  'star/star-padded-dark.png': starHole(48, '#262626', 36),
  'avatar-placeholder-lightmode.png': person('#EDEDED', '#ADADAD', true),
  'avatar-placeholder-darkmode.png': person('#313131', '#757575', true),
  'profile.jpg': person('#EDEDED', '#ADADAD', false),
  'block_user.png': svg(64, 128, glyph('prohibit/bold', 0, 32, 64, '#FF4949')),
  'global_icon.png': svg(
    512,
    512,
    `<rect width="512" height="512" fill="${soft}"/>${icon('building-office', 96, 96, 320)}`,
  ),
  'logo.png': svg(120, 120, logo(120, main)),
  'app-icon.png': tile(33, 22),
  'illustration/company_rate.png': wide('user', 'buildings', 'star'),
  'illustration/client_upgrade.png': wide('cloud-arrow-down', 'device-mobile', 'rocket-launch'),
  'illustration/banner-verify.png': wide('user-circle', 'envelope-simple-open', 'shield-check'),
  'illustration/job-board.png': wide('magnifying-glass', 'briefcase', 'handshake'),
  'illustration/survey.png': square('clipboard-text', 'check-circle'),
  'illustration/no-messages.png': square('bell', 'chat-circle-dots'),
  'illustration/no-comments.png': square('chat-centered-text', 'plus-circle'),
  'illustration/no-search-result.png': square('magnifying-glass', 'question'),
  'illustration/search.png': square('magnifying-glass', 'star'),
  'illustration/no-company.png': square('building-office', 'question'),
  'illustration/no-topic.png': square('newspaper', 'question'),
  'join_channel_header.png': svg(
    390,
    128,
    `<rect width="390" height="128" fill="${soft}"/><path d="M0,70C90,30,190,110,390,50V128H0Z" fill="#00C8DC" opacity=".3"/><path d="M0,98C130,50,250,130,390,84V128H0Z" fill="${main}" opacity=".3"/>`,
  ),
  'link_preview_image.png': svg(
    382,
    200,
    `<rect width="382" height="200" fill="#ADADAD" opacity=".25"/>${glyph('image', 155, 64, 72, '#ADADAD')}`,
  ),
  'link_preview_description-light.png': bars('#EDEDED'),
  'link_preview_description-dark.png': bars('#313131'),
  'launcher.png': tile(1024, 600),
  'splash.png': svg(1024, 1024, logo(1024, main, 420)),
  // Android takes nothing of it but its outline.
  'notification.png': svg(96, 96, logo(96, white, 92)),
};

export const ANIMATIONS = {
  'walkthrough-search.json': lottie('briefcase', 'magnifying-glass', 'paper-plane-tilt'),
  'walkthrough-companies.json': lottie('buildings', 'currency-circle-dollar', 'star'),
  'walkthrough-people.json': lottie('user', 'code', 'rocket-launch'),
};

// --- Pictures of the local server -------------------------------------------------------------------------

const LATIN = 'node_modules/@expo-google-fonts/roboto/700Bold/Roboto_700Bold.ttf';
const JAPANESE = 'node_modules/@expo-google-fonts/noto-sans-jp/700Bold/NotoSansJP_700Bold.ttf';
const BANNERS = {
  company_review: [
    'building-office',
    'star',
    'Rate your company',
    'Help others decide',
    '会社を評価しよう',
    'みんなの参考になります',
  ],
  invite_friend: [
    'users-three',
    'plus-circle',
    'Invite a colleague',
    'Better together',
    '同僚を招待しよう',
    '一緒ならもっと楽しい',
  ],
  salary_rate: [
    'currency-circle-dollar',
    'chart-bar',
    'What do others earn?',
    'Compare your pay',
    'みんなの給料は？',
    '自分と比べてみよう',
  ],
  quiz: ['puzzle-piece', 'question', "Today's quiz", 'Five quick questions', '今日のクイズ', '5つの質問に答えよう'],
};
const POSITIONS = { c_level: 'crown', mid_level: 'briefcase', entry_level: 'plant', part_time: 'clock' };
const INDUSTRIES = {
  it: 'laptop',
  management: 'chart-line-up',
  education: 'graduation-cap',
  finance: 'bank',
  design: 'paint-brush',
  marketing: 'megaphone',
  media_pr: 'television',
  lecal: 'scales',
  manufacturing: 'factory',
  quality_management: 'seal-check',
  customer_care: 'headset',
  engineering: 'hard-hat',
  sales: 'handshake',
  trade_distribution: 'truck',
  medicine: 'stethoscope',
  hr_admin: 'identification-card',
};
const AVATARS = [
  'cat',
  'dog',
  'bird',
  'rabbit',
  'fish',
  'butterfly',
  'cow',
  'horse',
  'robot',
  'alien',
  'ghost',
  'plant',
];
const GROUNDS = ['#00AAB4', '#F55536', '#00718F', '#7A5AF8', '#2E9E5B', '#C2410C', '#B83280', '#3B6FD4'];

const onSquare = (name, ground) =>
  svg(128, 128, `<rect width="128" height="128" fill="${ground}"/>${icon(name, 20, 20, 88, sun, white)}`);
const onDisc = (name, ground) =>
  svg(128, 128, `<circle cx="64" cy="64" r="64" fill="${ground}"/>${icon(name, 22, 22, 84, sun, white)}`);

const COMPANIES = {
  brindlow: ['first-aid-kit', '#2E9E5B'],
  oskelle: ['paint-brush', '#B83280'],
  quillmere: ['chart-pie-slice', '#3B6FD4'],
  tarnvik: ['truck', '#00718F'],
  vessaly: ['fork-knife', '#C2410C'],
  commons: ['globe-hemisphere-west', '#00AAB4'],
};
const CHANNELS = {
  careers: ['path', '#7A5AF8'],
  pay: ['coins', '#2E9E5B'],
  remote: ['house-line', '#3B6FD4'],
  reviews: ['star', '#F55536'],
  nightshift: ['moon-stars', '#00718F'],
  bulletin: ['newspaper', '#00AAB4'],
  general: ['megaphone', '#00AAB4'],
  random: ['dice-five', '#7A5AF8'],
  samples: ['swatches', '#3B6FD4'],
  cafeteria: ['fork-knife', '#C2410C'],
  'hiring-desk': ['identification-badge', '#2E9E5B'],
  'photo-club': ['camera', '#B83280'],
  mentors: ['student', '#F55536'],
};

const stickers = JSON.parse(fs.readFileSync('node_modules/@iconify-json/fluent-emoji-flat/icons.json', 'utf8'));
const sticker = (name, size = 256) => svg(size, size, stickers.icons[name].body, '0 0 32 32');
const face = (name, ground) =>
  svg(
    128,
    128,
    `<rect width="128" height="128" fill="${ground}"/><g transform="translate(16 20) scale(3)">${stickers.icons[name].body}</g>`,
  );

const FACES = {
  anna: 'woman-office-worker-light',
  ben: 'man-technologist-medium-light',
  carl: 'man-student-light',
  dora: 'woman-artist-medium',
  fay: 'woman-farmer-medium-light',
  guest: 'bust-in-silhouette',
  hugo: 'man-pilot-medium',
  iris: 'woman-scientist-dark',
  jonas: 'man-mechanic-light',
  kira: 'woman-singer-medium-dark',
  lars: 'man-cook-light',
  mila: 'woman-judge-medium-light',
  nils: 'man-teacher-medium-light',
  pelle: 'man-firefighter-medium',
  olga: 'woman-health-worker-light',
  tuya: 'woman-technologist-medium-light',
  sora: 'man-artist-light',
  newsbot: 'newspaper',
  reviewer: 'star',
};
const STICKERS = {
  office: ['laptop', 'hot-beverage', 'calendar', 'memo', 'light-bulb', 'alarm-clock'],
  weekend: ['sun', 'beach-with-umbrella', 'hamburger', 'bicycle', 'guitar', 'hiking-boot', 'sleeping-face', 'beer-mug'],
};
const EMOJI = { ship_it: 'rocket', coffee_up: 'hot-beverage', team_wave: 'waving-hand' };

const table = (entries, make) => Object.fromEntries(entries.map((entry, index) => make(entry, index)));

export const SERVER_PICTURES = {
  ...table(Object.entries(BANNERS), ([name, [a, b, title, text]]) => [
    `content/banners/v1/${name}.png`,
    banner(a, b, title, text, LATIN),
  ]),
  ...table(Object.entries(BANNERS), ([name, [a, b, , , title, text]]) => [
    `content/banners/japan/v1/${name}.png`,
    banner(a, b, title, text, JAPANESE),
  ]),
  // They are seen on the app's main colour too, when they are chosen.
  ...table(Object.entries(POSITIONS), ([name, shown]) => [
    `content/illustrations/position/${name}.png`,
    svg(64, 64, icon(shown, 0, 0, 64, sun, line)),
  ]),
  // Their names stand across the lower left.
  ...table(Object.entries(INDUSTRIES), ([name, shown]) => [
    `content/illustrations/industry/v1/${name}.png`,
    svg(64, 64, icon(shown, 24, 0, 40, sun, line)),
  ]),
  ...table(AVATARS, (name, index) => [`avatars/${index + 1}.png`, onDisc(name, GROUNDS[index % GROUNDS.length])]),
  ...table(Object.entries(COMPANIES), ([name, [shown, ground]]) => [`teams/${name}.png`, onSquare(shown, ground)]),
  ...table(Object.entries(CHANNELS), ([name, [shown, ground]]) => [`channels/${name}.png`, onSquare(shown, ground)]),
  ...table(Object.entries(FACES), ([name, shown], index) => [
    `users/${name}.png`,
    face(shown, ['#CDEFF1', '#FFE9A8', '#FBD0C6', '#DCD6FA'][index % 4]),
  ]),
  ...table(
    Object.entries(STICKERS).flatMap(([pack, shown]) => shown.map((name, index) => [`${pack}${index + 1}`, name])),
    ([name, shown]) => [`stickers/${name}.png`, sticker(shown)],
  ),
  ...table(Object.entries(EMOJI), ([name, shown]) => [`emoji/${name}.png`, sticker(shown, 64)]),
  'static/emoji/brevlo.png': svg(64, 64, logo(64, main)),
  'static/emoji/zarn.png': tile(64, 44),
  // Pictures that people in the sample data have posted.
  'files/desk.png': wide('lamp', 'desktop', 'coffee'),
  'files/depot.png': wide('truck', 'warehouse', 'package'),
  'files/team.png': wide('user', 'users-three', 'confetti'),
  'files/plan.png': wide('calendar', 'kanban', 'check-square'),
  'files/view.png': wide('tree', 'mountains', 'sun'),
  // The button that plays it stands in the middle.
  'files/video.png': svg(
    480,
    320,
    `<rect width="480" height="320" fill="${line}"/>${icon('house-line', 50, 95, 130, sun, white)}${icon('headphones', 300, 95, 130, sun, white)}`,
  ),
  'pages/mentors.png': wide('student', 'chalkboard-teacher', 'lightbulb'),
  'pages/salary.png': wide('coins', 'chart-bar', 'handshake'),
};

const gif = (name, ground) =>
  [0, -10, 0, 10].map((angle) =>
    svg(
      160,
      120,
      `<rect width="160" height="120" fill="${ground}"/><g transform="rotate(${angle} 80 60) translate(40 20) scale(2.5)">${stickers.icons[name].body}</g>`,
    ),
  );

const GIFS = [
  'rocket',
  'waving-hand',
  'party-popper',
  'clapping-hands',
  'thumbs-up',
  'hot-beverage',
  'partying-face',
  'relieved-face',
  'bicycle',
  'guitar',
];

export const SERVER_GIFS = table(GIFS, (name, index) => [
  `gifs/${index + 1}.gif`,
  gif(name, GROUNDS[index % GROUNDS.length]),
]);
