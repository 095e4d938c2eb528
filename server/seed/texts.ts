/**
 * Every text of the seeded records, under the record's name. Tests take what they look for from here.
 * `{s}` stands for the server's own address.
 */

export const PASSWORD = 'harbour-lamp-7';

/**
 * The key is the short name from which `sid('user', key)` makes an id, and the authors in
 * `reviewers` are such keys. Both are plain strings, so the compiler does not catch a misspelt
 * one.
 */
export const names: Record<string, [first: string, last: string]> = {
  anna: ['Anna', 'Velling'],
  ben: ['Ben', 'Orrick'],
  carl: ['Carl', 'Imsen'],
  dora: ['Dora', 'Halloway'],
  erik: ['Erik', 'Sandmo'],
  fay: ['Fay', 'Lindqvist'],
  guest: ['Guest', 'Visitor'],
  hugo: ['Hugo', 'Brandt'],
  iris: ['Iris', 'Kovar'],
  jonas: ['Jonas', 'Petrel'],
  kira: ['Kira', 'Dunmore'],
  lars: ['Lars', 'Oxley'],
  mila: ['Mila', 'Roswall'],
  nils: ['Nils', 'Arden'],
  olga: ['Olga', 'Winter'],
  pelle: ['Pelle', 'Strand'],
  sora: ['Sora', 'Minami'],
  tuya: ['Tuya', 'Bold'],
  newsbot: ['News', 'Bot'],
  reviewer: ['Company', 'Review'],
};

/**
 * The keys `tarnvik`, `oskelle`, `quillmere` and `vessaly` come back as the front part of the
 * names in `reviews`, where `seedReviews` cuts them out. Rename a team here and its reviews must
 * be renamed too, or they keep pointing at the old id.
 */
export const teams: Record<string, { title: string; description: string }> = {
  commons: { title: 'Open Commons', description: 'The place where everybody meets.' },
  brindlow: { title: 'Brindlow Clinics', description: 'Eleven clinics along the coast.' },
  oskelle: { title: 'Oskelle Studio', description: 'Design for museums and theatres.' },
  quillmere: { title: 'Quillmere Analytics', description: 'Numbers for public transport.' },
  tarnvik: { title: 'Tarnvik Freight', description: 'Goods by rail and road, day and night.' },
  vessaly: { title: 'Vessaly Foods', description: 'Bread, soup and everything in between.' },
  'inner-circle': { title: 'Inner Circle', description: 'By invitation only.' },
  'old-circle': { title: 'Old Circle', description: 'No longer in use.' },
};

/**
 * The number is a string and goes into both texts as it is: `circle('3')` gives `Professional
 * Circle 3`, and `'03'` would keep its zero. Each call makes a new object, so a caller may change
 * what it gets.
 */
export const circle = (number: string) => ({
  title: `Professional Circle ${number}`,
  description: `People who meet in circle ${number}.`,
});

/**
 * `seedReviews` looks each text up by the name in its `reviewers` list, and a name without an
 * entry here gets an empty title and description instead of an error. The texts of `quillmere1`
 * are also used by the post `quillmere-review` in `bulletins`, so a change to them shows in both
 * places.
 */
export const reviews: Record<string, { title: string; description: string }> = {
  tarnvik1: {
    title: 'Good colleagues, early starts',
    description: 'The people are the best part of the job. Be ready for shifts that begin before the sun is up.',
  },
  tarnvik2: {
    title: 'You learn to plan here',
    description:
      'Nobody leaves without knowing how to plan a week. The tools are old, but everybody helps you with them.',
  },
  tarnvik3: {
    title: 'Pay could be better',
    description:
      'The work is steady and the hours are clear, yet other firms in the harbour pay more for the same tasks.',
  },
  oskelle1: {
    title: 'Creative, but loud',
    description:
      'Ideas fly through the room all day long. Bring headphones if you need an hour of quiet for your drawings.',
  },
  quillmere1: {
    title: 'Great data, weak management',
    description: 'You work with wonderful data and clever people. Decisions take months and are then changed in a day.',
  },
  vessaly1: {
    title: 'Fair shifts',
    description: 'Shifts are drawn up two weeks ahead and swapping is easy. The canteen is, of course, excellent.',
  },
  vessaly2: {
    title: 'Too many forms',
    description:
      'For a new pair of gloves you fill in three forms. Apart from the paper it is a friendly place to work.',
  },
};

/**
 * `tags` is one string with commas and no spaces, so `career,growth,jobs` stands for three tags.
 * The title and purpose of `samples` are repeated as the second values in `changes`, and the two
 * places have to be changed together.
 */
export const channels: Record<string, { title: string; purpose?: string; header?: string; tags?: string }> = {
  general: { title: 'General', purpose: 'News for everybody', header: 'Be kind. Search before you ask.' },
  random: { title: 'Random', purpose: 'Everything else' },
  cafeteria: { title: 'Cafeteria', purpose: 'What is for lunch' },
  'old-lobby': { title: 'Old Lobby', purpose: 'Closed since spring' },
  samples: { title: 'Samples', purpose: 'One message of every kind' },
  bulletin: { title: 'Bulletin', purpose: 'The board of the commons' },
  careers: { title: 'Career Talk', purpose: 'Changing jobs, growing in one, leaving one', tags: 'career,growth,jobs' },
  pay: { title: 'Pay and Benefits', purpose: 'What work is worth', tags: 'salary,benefits' },
  remote: { title: 'Remote Work', purpose: 'Working from anywhere but the office', tags: 'remote,home' },
  reviews: { title: 'Company Reviews', purpose: 'What people say about their companies', tags: 'reviews,companies' },
  nightshift: { title: 'Night Shift', purpose: 'For those who work while others sleep', tags: 'night,shifts' },
  'hiring-desk': { title: 'Hiring Desk', purpose: 'Who is looking for whom' },
  'board-room': { title: 'Board Room', purpose: 'Closed meetings' },
  'photo-club': { title: 'Photo Club', purpose: 'Pictures from the weekend' },
  mentors: { title: 'Mentors', purpose: 'Ask somebody who has been there' },
};

/**
 * Has the shape of an entry in `channels`, without header and tags. `club('4')` gives the title
 * `Club 4` and a purpose that names room 4, so both texts follow from the one argument.
 */
export const club = (number: string) => ({ title: `Club ${number}`, purpose: `Meets every month in room ${number}` });

/** The board. Each has a title; comments stand under the name of their post. */
export const bulletins: Record<string, { title: string; message: string; comments?: string[] }> = {
  'salary-talk': {
    title: 'How do you open a talk about pay?',
    message:
      'My yearly talk is next week and I have never once asked for more money before. Do you name a number first or wait for ' +
      'an offer? Do you bring a list of what you have done? I should love to hear what has worked for you, and also what has not.',
    comments: ['Name a number first, and then stay silent.', '', 'This is my list from last year.'],
  },
  'first-week': {
    title: 'What helped you most in your first week?',
    message: 'A colleague of mine starts on Monday and I should like to make it easy for her. Any ideas?',
  },
  'press-link': { title: 'A whole week without an office', message: 'https://press.example/remote-week' },
  'page-link': { title: 'Why a mentor is worth the time', message: '{s}/pages/articles/mentors.html' },
  'desk-photo': { title: 'Show us your desk', message: 'Mine has not been this tidy since the day I moved in.' },
  'talk-video': { title: 'A talk on working alone', message: 'https://www.youtube.com/watch?v=remote4talk' },
  'quillmere-review': { title: reviews.quillmere1?.title ?? '', message: reviews.quillmere1?.description ?? '' },
  'my-question': {
    title: 'Is a second degree worth it?',
    message: 'I could study in the evenings for two years. Has anybody here done that, and did it change anything?',
    comments: ['Ask those who hired you.', 'For me it did, but mostly because of the people I met there.'],
  },
  blocked: {
    title: 'Does anyone still read cover letters?',
    message: 'I have written forty of them and I doubt that a single one was opened.',
  },
  'depot-plan': {
    title: 'New shifts in the north depot',
    message:
      'From next month the early shift begins at six. The list hangs at the gate, and you can swap until Friday.',
  },
  'long-thread': {
    title: 'What is the best thing your company pays for?',
    message: 'One thing for each comment, please. I will start a list.',
    comments: [
      'The train ticket.',
      'Fruit, every day.',
      'A good chair.',
      'That is a good point.',
      'I see it the same way.',
      'Lunch on Fridays.',
      'A second screen.',
      'The dentist.',
      'Three more days off.',
      'Bicycle repairs.',
      'Headphones.',
      'A room with a bed.',
      'Books, as many as I can read.',
      'The phone and its bill.',
      'Childcare in the house.',
      'Glasses.',
      'One conference a year.',
      'Very good coffee.',
      'Very good tea.',
      'A massage once a month.',
      'The boat trip in June.',
      'A desk that goes up and down.',
      'Moving costs.',
      'Nothing at all, sadly.',
    ],
  },
  'last-year': {
    title: 'What did you learn this year?',
    message: 'I have learned to say what I need before I am angry about not having it.',
  },
};

/**
 * Twenty titles, from index 0 to 19. Whoever picks by index depends on the order: a new question
 * put in the middle moves all those after it by one, while one added at the end leaves the others
 * where they are.
 */
export const questions = [
  'How do you say no to a late meeting?',
  'Which course was worth its price?',
  'What do you ask at the end of an interview?',
  'Do you answer mail on your day off?',
  'How long did you stay in your first job?',
  'What makes a good team lead?',
  'Would you move to another town for work?',
  'How do you find out what others earn?',
  'What is your best trick for a calm morning?',
  'Do you tell colleagues that you are looking?',
  'Which tool could you not work without?',
  'How do you ask for feedback?',
  'Is a title worth more than money?',
  'When did you last change your mind at work?',
  'What would you tell your younger self?',
  'How do you come back after a long break?',
  'Who helped you most in your career?',
  'How many hours a day do you really work?',
  'What do you do when a project is dropped?',
  'Is it fine to eat at your desk?',
];

/**
 * Four texts against the twenty in `questions`, so an index that runs through the questions has to
 * be wrapped here: 4 is already past the end and gives undefined. None of them names its subject,
 * which lets them stand under different titles.
 */
export const thoughts = [
  'I keep changing my mind about this one and would like to know how you see it.',
  'We had a long talk about it at lunch and did not agree at all.',
  'Short answers are welcome, long ones even more.',
  'Asking for a friend, and a little for myself.',
];
/**
 * Kept out of `thoughts`, so going through that list does not bring it up. The word `interview`
 * alone does not single it out in a search, since one of the `questions` contains it as well.
 */
export const interviewThought = 'It came up in an interview last week and I had no good answer.';

/** Chat in `general`, taken in turn. */
export const chatter = [
  'Good morning, everybody!',
  'Has anybody seen the blue folder?',
  'The meeting moves to eleven.',
  'Thank you, that helped a lot.',
  'I will be a few minutes late.',
  'There is cake in the kitchen.',
  'Could somebody let me in at the back door?',
  'The printer on the second floor works again.',
  'See you tomorrow.',
  'Who has the key to the archive?',
];
/**
 * The word after the `@` is the key in `names`, in lower case, and not the first name `Anna`. As
 * it is not part of `chatter`, whose lines are taken in turn, the mention does not come round
 * again with them.
 */
export const mentionOfAnna = '@anna could you have a look at the plan before noon?';

/**
 * A Markdown table of eleven lines: the head, the rule below it and nine rows. The cells count
 * from 1, from `1-1` to `9-8`. All three eights must stay equal to the number of headings, because
 * a rule whose cell count differs from the head is not read as a table. The lines are joined by
 * single breaks, since an empty line would end the table.
 */
const table = [
  `| ${['Day', 'Early', 'Late', 'Night', 'Rail', 'Road', 'Desk', 'Free'].join(' | ')} |`,
  `|${' --- |'.repeat(8)}`,
  ...Array.from(
    { length: 9 },
    (_, row) => `| ${Array.from({ length: 8 }, (_, cell) => `${row + 1}-${cell + 1}`).join(' | ')} |`,
  ),
].join('\n');

/** One post of every kind, in the channel `samples`. */
export const samples = {
  thread: 'Where shall we meet on Thursday?',
  replies: ['At the harbour.', 'The harbour is fine.', 'I can only come at six.', 'Six it is.'],
  markdown: [
    '# Plan for the week',
    'A **bold** word, an *idle* one, ~~a wrong one~~ and `some code`.',
    '> Somebody said this.',
    '- first\n- second\n  - below the second',
    '1. one\n2. two',
    '- [ ] to do\n- [x] done',
    'A [link](https://press.example/remote-week), a #hashtag, ~general and @ben.',
  ].join('\n\n'),
  code12: `\`\`\`javascript\n${Array.from({ length: 12 }, (_, line) => `const line${line + 1} = ${line + 1};`).join('\n')}\n\`\`\``,
  table,
  'emoji-only': ':smile: :ship_it: :heart:',
  long: Array.from({ length: 40 }, (_, line) => `Line ${line + 1} of a very long message that wants to be cut.`).join(
    '\n\n',
  ),
  edited: 'The train leaves at nine, not at eight.',
  deleted: 'This message was a mistake.',
  pinned: 'The code for the bicycle shed is on the board.',
  flagged: 'Remember to hand in the forms by Friday.',
  sticker: '',
  webhook: 'Build 214 is ready.',
  attachment: '',
  'picture-link': '{s}/content/illustrations/position/c_level.png',
  'page-card': 'Worth reading: {s}/pages/articles/salary.html',
  'bare-link': 'Worth reading as well: {s}/pages/articles/mentors.html',
  permalink: '{s}/commons/pl/{join-me}',
  pictures5: 'Five pictures from the trip.',
  files: 'Everything for the meeting.',
  gif: '{s}/content/gifs/1.gif',
  'no-extension': 'The file has no ending, but it opens.',
  reactions2: 'Shall we have soup today?',
  reactions40: 'We have won the prize!',
  'late-reactions': 'Thank you for the flowers.',
};

/**
 * The parts of one message with its buttons and menus. Values of `fields` are strings even where
 * they are numbers. The 6th to the 19th, both included, are fourteen days, which is the two weeks
 * of the text, so the dates and the length have to change together.
 */
export const attachment = {
  pretext: 'A request is waiting.',
  author: 'Rota Desk',
  title: 'Holiday in July',
  text: 'Ben asks for **two weeks** off, from the 6th to the 19th.',
  fields: [
    { title: 'Days', value: '10', short: true },
    { title: 'Left after that', value: '12', short: true },
    { title: 'Note', value: 'The boat is booked already.', short: false },
  ],
  footer: 'Sent by the rota',
  approve: 'Approve',
  approved: 'Approved. Have a good time!',
  form: 'Ask something',
  size: 'Choose a size',
  sizes: ['Small', 'Medium', 'Large'],
  person: 'Choose a person',
  room: 'Choose a channel',
  // A function, because the answer depends on the choice: `picked('Medium')` gives `You have
  // picked Medium.` The value is put in as it comes, so a caller that passes an id gets the id in
  // the sentence.
  picked: (value: string) => `You have picked ${value}.`,
};

/**
 * Pairs of texts for three properties of a channel. The second purpose and the second name are
 * those that `channels.samples` has. `as const` fixes each pair at two entries, so
 * `changes.name[1]` is known to be there and cannot be overwritten by accident.
 */
export const changes = {
  header: ['Ask before you paint.', 'Paint first, ask later.'],
  purpose: ['One message of each kind', 'One message of every kind'],
  name: ['Examples', 'Samples'],
} as const;

/**
 * The permalink in `samples` carries the placeholder `{join-me}`, which `put` replaces with
 * `sid('post', 'join-me')`. That link finds its post only if one is stored under exactly this
 * name.
 */
export const joinMe = 'Come in, the light is good today.';

/**
 * The order in a list is the order of the talk: the question about lunch has to come before `Yes,
 * in ten minutes.` Who says which line is not recorded here. Four keys are also keys of `names`,
 * but `group` is not, so the keys cannot all be taken for usernames. Its text speaks of three
 * people and fits no other number.
 */
export const directs = {
  ben: ['Are you coming to lunch?', 'Yes, in ten minutes.', 'I have kept a seat for you.'],
  anna: ['Buy stamps.'],
  nils: ['Do you have the numbers for May?'],
  olga: ['Good luck in your new job!'],
  group: ['Shall the three of us take the early train?', 'Fine with me.'],
};
/**
 * Names Hugo in plain words, not through `names`, so a new first name there does not reach this
 * sentence.
 */
export const automaticReply = 'I am away until Monday. Please ask Hugo if it cannot wait.';

/** What others did with anna's posts and comments. Each shows the words of the post that it leads to. */
export const notifications: Record<string, { title: string; post: string }> = {
  n0: { title: 'ben commented on "Is a second degree worth it?"', post: 'my-question2' },
  n1: { title: 'carl answered your comment', post: 'long-thread5' },
  n2: { title: 'Somebody voted on "Is a second degree worth it?"', post: 'my-question' },
  n3: { title: 'Somebody voted on your comment', post: 'long-thread1' },
  r0: { title: 'hugo commented on "Is a second degree worth it?"', post: 'my-question1' },
  r1: { title: 'ben answered your comment', post: 'long-thread4' },
  r2: { title: 'Somebody voted on "What did you learn this year?"', post: 'last-year' },
  r3: { title: 'Somebody voted on your comment', post: 'long-thread3' },
};

/**
 * The keys `mentors` and `salary` are also the file names of the pages to which `bulletins` and
 * `samples` link, so a renamed key needs its links changed as well. No text above links to
 * `no-picture`. The pictures are relative paths, without the `{s}` that those links begin with.
 */
export const articles: Record<string, { title: string; description: string; site: string; picture: string }> = {
  mentors: {
    title: 'What a mentor can do for you',
    description: 'Five people tell how somebody older and wiser has changed their way.',
    site: 'Commons Pages',
    picture: 'pages/mentors.png',
  },
  salary: {
    title: 'Talking about money without blushing',
    description: 'A short guide to the longest ten minutes of the year.',
    site: 'Commons Pages',
    picture: 'pages/salary.png',
  },
  'no-picture': {
    title: 'An article without a picture',
    description: 'All of it is text, and all of it is short.',
    site: 'Commons Pages',
    picture: '',
  },
};
/**
 * Has the same four fields as an entry of `articles`, so code that shows the one can show the
 * other. It is a record of its own, and a walk through `articles` does not meet it. Its picture
 * lies under `files/`, not under `pages/`.
 */
export const pressArticle = {
  title: 'One company, one week, no office',
  description: 'What happened when two hundred people stayed at home.',
  site: 'The Example Press',
  picture: 'files/team.png',
};

/**
 * `seedSurveys` names the questions by their place, `question1` to `question3`, and makes them all
 * required. A question put in front of the others would therefore rename them, while one added at
 * the end leaves the names alone. Only the checkbox question takes more than one answer.
 */
export const survey = [
  {
    type: 'radiogroup',
    title: 'How many days a week do you work from home?',
    choices: ['None', 'One or two', 'Three or four', 'All'],
  },
  {
    type: 'checkbox',
    title: 'What would improve your week?',
    choices: ['Fewer meetings', 'Clearer goals', 'More training'],
  },
  { type: 'radiogroup', title: 'Will you look for a new job this year?', choices: ['No', 'Perhaps', 'Yes'] },
];
/**
 * The keys of `counts` are at the same time the choices, since `seedSurveys` reads them with
 * `Object.keys`, so a choice cannot lack its count. They appear in the order written here, because
 * none of them is a bare whole number; a key such as `15` would be moved to the front. The counts
 * add up to fifteen votes.
 */
export const poll = {
  title: 'How long is your lunch break?',
  counts: { '15 minutes': 4, '30 minutes': 9, '1 hour': 2 },
};

/**
 * Has no `Record<string, ...>` type, unlike `teams` or `reviews`, so the compiler knows both keys
 * and `seedPictures` can read a pack without a check for undefined. How many stickers a pack has
 * is set there, and a new pack needs an entry in both places.
 */
export const stickerPacks = {
  office: { title: 'Office Days', description: 'For long meetings and short breaks.' },
  weekend: { title: 'Weekend', description: 'From Friday evening on.' },
};

/**
 * Only `form` has an introduction, and as the type is taken from the values, reading one from
 * `confirm` does not compile. The two refusals are separate texts: one speaks of a single address,
 * the other of the order as a whole.
 */
export const dialogs = {
  form: { title: 'Order something', introduction: 'Tell us **what** you need.', submit: 'Order' },
  confirm: { title: 'Close the shop for today?', submit: 'Close it' },
  refusedField: 'This address is not known.',
  refusedWhole: 'The order could not be taken.',
};

export const quizName = 'Friday Quiz';
/**
 * The double line breaks set the heading and the paragraphs apart in Markdown. `seedWorld` copies
 * the text into the world without going through `put`, so a placeholder such as `{s}` would stay
 * in it unreplaced.
 */
export const terms = '# Terms of Brevlo\n\nBe kind, tell the truth, and keep the secrets of others.\n\nThat is all.';
