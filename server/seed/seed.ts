/*
 * Builds the starting state of the local server in memory. `seedWorld` makes a `World`, sets its
 * config and terms, and hands it to one helper after another; the world is the only thing they
 * share, and the helpers here push their records straight into it. Records point at each other
 * through `sid(kind, name)`, worked out anew wherever an id is needed, so a name must be spelt the
 * same wherever it is used.
 */
import { sid } from '../ids';
import { type Review, World } from '../world';
import { seedConfig, termsId } from './lists';
import { seedPeople } from './people';
import { seedPlaces } from './places';
import { seedPosts } from './posts';
import { poll, reviews, stickerPacks, survey, terms } from './texts';
import { DAY } from './write';

/**
 * All five are plain numbers, so the compiler does not notice two that have changed places. The
 * order must stay the one in which `seedReviews` unpacks them: the closing 1 of `quillmere1` is
 * its vote for management.
 */
type Votes = [career: number, work: number, benefit: number, culture: number, management: number];

/** 0 not verified with the company, 1 former employee, 2 current employee. */
const reviewers: [name: string, author: string, employee_type: number, votes: Votes][] = [
  ['tarnvik1', 'ben', 2, [4, 4, 3, 5, 4]],
  ['tarnvik2', 'hugo', 1, [3, 4, 3, 4, 3]],
  ['tarnvik3', 'dora', 0, [3, 3, 2, 4, 3]],
  ['oskelle1', 'kira', 2, [4, 2, 4, 5, 4]],
  ['quillmere1', 'anna', 1, [5, 4, 3, 4, 1]],
  ['vessaly1', 'fay', 0, [3, 5, 4, 4, 4]],
  ['vessaly2', 'lars', 1, [2, 4, 3, 4, 2]],
];

function seedReviews(world: World): void {
  reviewers.forEach(([name, author, employee_type, votes], index) => {
    const [career_vote, work_vote, benefit_vote, culture_vote, management_vote] = votes;
    const text = reviews[name];
    // The team is the name without its last character: `tarnvik1` belongs to `tarnvik`, but
    // `tarnvik10` would land at `tarnvik1`. The place in the list gives the age, from one day for
    // the first to seven days for the last.
    const review: Review = {
      id: sid('revi', name),
      team_id: sid('team', name.slice(0, -1)),
      user_id: sid('user', author),
      title: text?.title ?? '',
      description: text?.description ?? '',
      ...{ career_vote, work_vote, benefit_vote, culture_vote, management_vote },
      employee_type,
      helpful: [sid('user', 'hugo')],
      create_at: world.now() - (index + 1) * DAY,
    };
    world.reviews.push(review);
  });
}

function seedSurveys(world: World): void {
  // Puts all questions on a single page. The question is spread last, so a `name` or `isRequired`
  // of its own would win over the default.
  const named = (questions: { type: string; title: string; choices: string[] }[]) => [
    { elements: questions.map((question, index) => ({ name: `question${index + 1}`, isRequired: true, ...question })) },
  ];
  const choices = Object.keys(poll.counts);
  const lunch = named([{ type: 'radiogroup', title: poll.title, choices }]);
  world.surveys.push(
    { id: 'work-week', type: 'survey', data: named(survey), open: true, after: '', counts: {}, answers: {} },
    { id: 'lunch-break', type: 'poll', data: lunch, open: true, after: 'work-week', counts: poll.counts, answers: {} },
  );
}

function seedPictures(world: World): void {
  for (const name of ['ship_it', 'coffee_up', 'team_wave']) {
    world.emojis.push({ id: sid('emoj', name), name, creator_id: sid('user', 'hugo'), create_at: world.now() });
  }
  for (const [pack, size] of [
    ['office', 6],
    ['weekend', 8],
  ] as const) {
    // Counts from 1, which gives `office1` to `office6` and `weekend1` to `weekend8`.
    for (let number = 1; number <= size; number += 1) {
      const id = sid('stic', `${pack}${number}`);
      const { title: pack_name, description: pack_description } = stickerPacks[pack];
      world.stickers.push({ id, pack_id: sid('pack', pack), pack_name, pack_description, pack_price: 0 });
      world.stickerNames.set(id, `${pack}${number}`);
    }
  }
  for (let number = 1; number <= 6; number += 1) {
    world.avatars.push({ id: sid('avat', String(number)), picture: `avatars/${number}.png` });
  }
}

/** A world as it is when the server starts. It takes a few milliseconds, so that every test can have its own. */
export function seedWorld(address: string, now?: number): World {
  const world = new World(address, now);
  world.config = seedConfig(address);
  world.terms = { id: termsId, text: terms };
  seedPeople(world, world.now() - 400 * DAY);
  seedPlaces(world);
  seedPictures(world);
  seedReviews(world);
  seedSurveys(world);
  seedPosts(world);
  const [anna, mila] = [sid('user', 'anna'), sid('user', 'mila')];
  // `name` holds the id of the blocked user, not a username, and the value is the string `true`,
  // not a boolean.
  world.setPreference({ user_id: anna, category: 'block', name: mila, value: 'true' });
  return world;
}
