import { General } from '@/client/constants/general';
import type { CompanyRatingStatistics, CompanyReview, TeamMembership, TeamRecord, Votes } from '@/client/records';
import { ApiError, badRequest, notFound } from '../errors';
import { type Call, ok, open, Reply, type Routes } from '../http';
import { newId } from '../ids';
import { joinTeam } from '../people';
import { addPost, makePost } from '../posts/create';
import { needTeam, own } from '../rights';
import { needAddress, sendMail } from '../services/mail';
import { assetData } from '../services/pictures';
import { isAdmin, type Review, type World } from '../world';

const VOTES = ['career_vote', 'work_vote', 'benefit_vote', 'culture_vote', 'management_vote'] as const;
const { DESCRIPTION_MIN_LENGTH, DESCRIPTION_MAX_LENGTH } = General.COMPANY_REVIEW;

/** The commons come first: the app takes the first open team for the place where everybody meets. */
function sorted(world: World, teams: TeamRecord[]): TeamRecord[] {
  const commons = world.commons;
  return teams.sort((a, b) => {
    if (a === commons || b === commons) return a === commons ? -1 : 1;
    return a.display_name < b.display_name ? -1 : 1;
  });
}

const allTeams = (world: World) => sorted(world, [...world.teams.values()]);
const teamsOf = (world: World, userId: string) =>
  allTeams(world).filter((team) => team.delete_at === 0 && world.teamMembersOf(team.id).has(userId));
const companies = (world: World) =>
  allTeams(world).filter((team) => team.type === General.COMPANY_TEAM && team.delete_at === 0);

function unreadIn(world: World, teamId: string, userId: string) {
  const unread = { team_id: teamId, msg_count: 0, mention_count: 0 };
  for (const channel of world.channelsOf(userId)) {
    const member = world.membership(channel.id, userId);
    if (channel.team_id !== teamId || channel.delete_at > 0 || !member) continue;
    unread.msg_count += Math.max(channel.total_msg_count - member.msg_count, 0);
    unread.mention_count += member.mention_count;
  }
  return unread;
}

function membershipsOf(world: World, userId: string): TeamMembership[] {
  return teamsOf(world, userId).flatMap((team) => {
    const member = world.teamMembersOf(team.id).get(userId);
    return member ? [{ ...member, ...unreadIn(world, team.id, userId) }] : [];
  });
}

function join(call: Call, teamId?: string) {
  const { world, me, body } = call;
  const team = needTeam(world, teamId);
  const user = world.users.get(body.text('user_id') || me.id);
  if (!user || team.delete_at > 0) throw notFound();
  const members = world.teamMembersOf(team.id);
  if (!team.allow_open_invite && !members.has(me.id) && !isAdmin(me)) {
    throw new ApiError(403, 'local.invite_only', 'You can join this team only by invitation.');
  }
  joinTeam(call, team.id, user);
  return membershipsOf(world, user.id).find((member) => member.team_id === team.id);
}

function invite({ world, me, body }: Call, teamId = '') {
  needTeam(world, teamId);
  const addresses = body.texts().map(needAddress);
  if (addresses.length === 0) throw badRequest('Please enter an e-mail address.', 'local.email');
  if (!world.teamMembersOf(teamId).has(me.id)) throw new ApiError(403, 'local.forbidden', 'You are not in this team.');
  for (const address of addresses) sendMail(world, address, 'invite');
  return ok;
}

// --- Reviews of companies ---

const reviewsOf = (world: World, teamId: string) =>
  world.reviews.filter(({ team_id }) => team_id === teamId).sort((a, b) => b.create_at - a.create_at);

const pickVotes = (value: (name: (typeof VOTES)[number]) => number): Votes => ({
  career_vote: value('career_vote'),
  work_vote: value('work_vote'),
  benefit_vote: value('benefit_vote'),
  culture_vote: value('culture_vote'),
  management_vote: value('management_vote'),
});

function statistics({ world }: Call, teamId = ''): CompanyRatingStatistics {
  const reviews = reviewsOf(world, needTeam(world, teamId).id);
  const mean = (name: (typeof VOTES)[number]) =>
    reviews.reduce((sum, review) => sum + review[name], 0) / Math.max(reviews.length, 1);
  return { team_id: teamId, rated_count: reviews.length, ...pickVotes(mean) };
}

/** Reviews are anonymous: the author is never part of the answer. */
const sendableReview = (review: Review, userId: string): CompanyReview => ({
  id: review.id,
  title: review.title,
  description: review.description,
  employee_type: review.employee_type,
  former_employee: review.employee_type === General.EMPLOYEE_TYPE.FORMER_EMPLOYEE,
  division: review.division ?? '',
  vote_count: review.helpful.length,
  voted: review.helpful.includes(userId),
  create_at: review.create_at,
  ...pickVotes((name) => review[name]),
});

function readReview(call: Call, team: TeamRecord): Review {
  const { world, me, body } = call;
  const title = body.text('title').trim();
  const description = body.text('description');
  const votes = pickVotes((name) => body.number(name) ?? 0);
  const fits = description.length >= DESCRIPTION_MIN_LENGTH && description.length <= DESCRIPTION_MAX_LENGTH;
  const rated = Object.values(votes).every((vote) => Number.isInteger(vote) && vote >= 1 && vote <= 5);
  if (title === '' || !fits || !rated) {
    throw badRequest('A review needs five votes, a title and a text of 60 to 255 characters.', 'local.rating');
  }
  const { PUBLIC_USER, FORMER_EMPLOYEE, CURRENT_EMPLOYEE } = General.EMPLOYEE_TYPE;
  const works = me.is_verified && world.teamMembersOf(team.id).has(me.id);
  const left = body.has('resignation_date');
  return {
    id: newId(),
    team_id: team.id,
    user_id: me.id,
    title,
    description,
    ...votes,
    employee_type: left ? FORMER_EMPLOYEE : works ? CURRENT_EMPLOYEE : PUBLIC_USER,
    ...(left && {
      resignation_date: body.number('resignation_date'),
      duration: body.text('duration'),
      division: body.text('division'),
      resignation_reason: body.text('resignation_reason'),
    }),
    helpful: [],
    create_at: world.now(),
  };
}

export function reviewPost(world: World, review: Review) {
  const team = world.teams.get(review.team_id);
  const author = world.userNamed('reviewer');
  const topic = world.channelNamed(world.commons.id, 'reviews');
  return makePost(world, {
    channel_id: topic?.id ?? '',
    user_id: author?.id ?? '',
    type: 'custom_review',
    title: review.title,
    message: review.description,
    props: {
      team_id: review.team_id,
      team_name: team?.display_name ?? '',
      employee_type: review.employee_type,
      ...pickVotes((name) => review[name]),
    },
  });
}

function rate(call: Call, teamId?: string) {
  const { world, me } = call;
  const team = needTeam(world, teamId);
  if (team.type !== General.COMPANY_TEAM) throw badRequest('Only companies can be rated.', 'local.rating');
  if (world.reviews.some((review) => review.team_id === team.id && review.user_id === me.id)) {
    throw badRequest('You have rated this company already.', 'local.rated_already');
  }
  const review = readReview(call, team);
  world.reviews.push(review);
  addPost(world, reviewPost(world, review), call.emit);
  return ok;
}

function markHelpful({ world, me }: Call, reviewId = '') {
  const review = world.reviews.find(({ id }) => id === reviewId);
  if (!review) throw notFound('There is no such review.');
  const others = review.helpful.filter((id) => id !== me.id);
  review.helpful = others.length === review.helpful.length ? [...others, me.id] : others;
  return ok;
}

export const teamRoutes: Routes = {
  'GET /users/{user}/teams': ({ world }, id = '') => teamsOf(world, id),
  'GET /users/{user}/teams/members': ({ world }, id = '') => membershipsOf(world, id),
  'GET /users/{user}/teams/unread': (call, userId) => {
    const { id } = own(call, userId);
    return teamsOf(call.world, id).map((team) => unreadIn(call.world, team.id, id));
  },
  'GET /teams': (call) => {
    const all = allTeams(call.world);
    const teams = call.cut(all);
    return call.query.get('include_total_count') === 'true' ? { teams, total_count: all.length } : teams;
  },
  'GET /teams/{team}': ({ world }, id) => needTeam(world, id),
  'GET /teams/{team}/stats': ({ world }, id) => {
    const team = needTeam(world, id);
    return { team_id: team.id, member_count: world.teamMembersOf(team.id).size };
  },
  'GET /teams/company/list': ({ world }) => companies(world),
  'POST /teams/search': ({ world, body }) => {
    const term = body.text('term').trim().toLowerCase();
    return companies(world).filter((team) => `${team.display_name} ${team.name}`.toLowerCase().includes(term));
  },
  'POST /teams/{team}/members': join,
  'POST /teams/{team}/invite/email': invite,
  'GET /teams/{team}/image': open(({ world }, id) => {
    const team = needTeam(world, id);
    const icon = team.last_team_icon_update > 0 ? assetData(`teams/${team.name}.png`) : undefined;
    if (!icon) throw notFound('This team has no icon.');
    return new Reply(icon, 'image/png');
  }),
  'GET /users/{user}/bulletins': ({ world }, id = '') =>
    world.channelsOf(id).filter((channel) => {
      const commonBoard =
        channel.team_id === world.commons.id && channel.name === General.STATIC_CHANNEL_NAMES.BULLETIN;
      return channel.type === General.BB_CHANNEL && channel.delete_at === 0 && !commonBoard;
    }),
  'GET /users/{user}/teams/ratings': ({ world }, id) =>
    world.reviews.filter(({ user_id }) => user_id === id).map(({ team_id }) => team_id),
  'GET /teams/{team}/ratings/stats': statistics,
  'GET /teams/{team}/ratings': (call, id) =>
    call.cut(reviewsOf(call.world, needTeam(call.world, id).id)).map((review) => sendableReview(review, call.me.id)),
  'POST /teams/{team}/ratings': rate,
  'POST /ratings/{review}': markHelpful,
};
