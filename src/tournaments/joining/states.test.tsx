/*
 * Checks which texts and readiness badges the join area shows for combinations of tournament
 * status, entry status and team condition. Each row of the table is turned into a store state by
 * `getShownTexts`, which renders the components and sums up the screen in one short string. The
 * test compares that string with the expected one, so a text that appears needlessly fails the
 * test just like one that is missing.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import type {Championship} from '#/tournaments/data/championship/types';
import type {Subscription} from '#/tournaments/data/subscriptions/types';
import {renderInApp} from '../../../tests/renderInApp';
import {SchedulingMatches} from '../screens/SchedulingMatches';
import {TournamentActionSheet} from '../screens/TournamentActionSheet';
import {JoinArea} from './JoinArea';

/**
 * The order of the keys matters: names are reported in this order, so the expected strings must
 * follow it. Plain strings must match a whole text, which keeps "Ready" from matching "Not ready".
 */
const TEXTS = {
  starts: /^Tournament starts on/,
  unmet: 'You do not meet the requirements to play',
  steps: /^You must complete a few more steps/,
  rejoin: 'Leave & rejoin to play',
  leave: 'Leave tournament',
  join: 'Join tournament',
  full: 'Tournament is full',
  ready: 'Ready',
  notReady: 'Not ready',
  eliminated: 'Eliminated',
  cancelled: 'Cancelled',
  invite: 'Invite a minimum of 2 players to your team to play.',
  tooMany: '3 of 2 selected',
  checkIn: 'You must check-in to confirm your team slot.',
  manage: 'Manage team',
};

type TeammateStatus = 'fits' | 'no longer fits' | 'has left' | 'is one too many';
/**
 * `size` is a shorthand for the team size, which the championship itself keeps deep inside its
 * match configuration.
 */
type Cup = Partial<Championship> & {size?: number};

/**
 * Returns the names of the `TEXTS` that a captain with one teammate sees, followed by "+" for each
 * player with a "ready" badge and "-" for each player with a "not ready" badge.
 */
async function getShownTexts(
  cup: Cup,
  status?: Subscription['status'],
  teammateStatus: TeammateStatus = 'fits',
) {
  // Requests stay pending forever, so no response can replace the state prepared below.
  zelvanApi.setAdapter(() => new Promise(() => {}));
  const {size = 2, ...otherFields} = cup;
  const isClassic = cup.registrationMode === 'CLASSIC';
  // With a size of 2, "is one too many" gives me, Bo and Cy, which is where "3 of 2 selected"
  // comes from. With a size of 1, the user is alone.
  const ids = ['me', 'Bo', 'Cy'].slice(0, teammateStatus === 'is one too many' ? size + 1 : size);
  const fits = teammateStatus !== 'no longer fits';
  // The row's own fields are spread last and replace these defaults. An explicit
  // `championshipStart: undefined` therefore removes the start time, which otherwise lies one hour
  // ahead.
  const championship = {
    id: 'c',
    registrationMode: 'EASY_JOIN',
    game: 'cs2',
    joinChecks: {maxSkillLevel: 5},
    matchConfiguration: {overview: {team_size: size}},
    championshipStart: Date.now() + 3_600_000,
    ...otherFields,
  };
  // The roster keeps all players even if the teammate "has left", because only the current team
  // below loses the member. The difference between the two is what those rows test.
  const entry = {
    id: 's',
    championship: {id: 'c'},
    leader: 'me',
    roster: ids,
    status,
    team: {id: 't', status: 'STABLE', members: ids.map(id => ({id, nickname: id}))},
  };
  const players = ids.map(id => ({
    id,
    roles: id === 'me' ? ['OWNER'] : [],
    status: fits ? 'PLAYER_READY' : 'PLAYER_PENDING',
  }));
  // The team as it is now, in contrast to the copy of the team inside the entry.
  const team = {guid: 't', members_ids: teammateStatus === 'has left' ? ['me'] : ids};
  // A skill level of 5 just meets the maximum of 5 set above, while 6 exceeds it. Without a
  // status, the store holds neither a registration nor a subscription, so the user has no entry.
  const state = {
    session: {guid: 'me', games: {cs2: {skill_level: fits ? 5 : 6}}},
    championship: {entities: {c: championship}},
    championshipRegistration: {
      entities: status ? {r: {id: 'r', competition: {id: 'c'}, players}} : {},
    },
    championshipSubscriptions: {entities: status ? {s: entry} : {}},
    teams_next: {entities: {t: team}},
  } as unknown as Partial<RootState>;
  renderInApp(
    <>
      {isClassic && <SchedulingMatches championshipId="c" />}
      {isClassic && <TournamentActionSheet championshipId="c" fadeStyle={{}} />}
      <JoinArea championshipId="c" />
    </>,
    {state},
  );
  // Lets updates that are already queued finish before the screen is read.
  await act(async () => {});
  if (isClassic) {
    // The sheet's actions must be on the screen before the texts are collected, so the menu is
    // opened and one of its entries awaited.
    fireEvent.press(screen.getByRole('button', {name: 'More'}));
    await screen.findByText('Share tournament');
  }
  const shownTexts = Object.entries(TEXTS).filter(([, text]) => screen.queryAllByText(text).length);
  // The captain's avatar is a button if it explains how to get a slot.
  if (screen.queryByRole('button', {name: 'Check-in requirement'})) shownTexts.push(['how', '']);
  // Badges are told apart by their test IDs: "me-ready" gives "+", while "me-notReady" gives "-".
  // They come in the order in which they are rendered.
  const badges = screen
    .queryAllByTestId(/^(me|Bo|Cy)-(ready|notReady)$/)
    .map(({props}) => (props.testID.endsWith('-ready') ? '+' : '-'));
  // Trimming removes the space that is left after the names if there are no badges. Two names and
  // the badges "-+" give, for example, "notReady manage -+".
  return [...shownTexts.map(([name]) => name), badges.join('')].join(' ').trim();
}

const SIGNED_UP = {tags: ['PRE_REGISTRATION']};
/**
 * Both counts equal the number of slots, 8 of 8, so none is left.
 */
const FULL = {slots: 8, currentSubscriptions: 8, participants: {withReservedSlot: 8}};
const CLASSIC = {registrationMode: 'CLASSIC', screening: {id: 'steps', enabled: true}} as const;

// Each row holds the expected string and the arguments of `getShownTexts`. An argument list
// without a status describes a user who has not entered, as in the rows about a full tournament.
test.each<[string, Parameters<typeof getShownTexts>]>([
  // The skill level counts only as long as the tournament can be joined.
  ['unmet notReady manage --', [{status: 'join'}, 'joined', 'no longer fits']],
  ['ready manage ++', [{status: 'seeding'}, 'joined', 'no longer fits']],
  ['ready manage ++', [{status: 'started'}, 'playing', 'no longer fits']],
  ['+', [{status: 'started', size: 1}, 'playing', 'no longer fits']],
  ['eliminated manage --', [{status: 'started'}, 'disqualifiedPending', 'no longer fits']],
  ['notReady manage --', [{status: 'started'}, 'finished', 'no longer fits']],
  ['', [{status: 'seeding'}, undefined, 'no longer fits']],
  // A teammate has left the team.
  ['notReady invite manage +', [{status: 'join'}, 'joined', 'has left']],
  ['ready manage +', [{status: 'started'}, 'playing', 'has left']],
  // The organizer has reduced the team size.
  ['notReady tooMany manage +++', [{status: 'join'}, 'joined', 'is one too many']],
  ['ready manage +++', [{status: 'started'}, 'playing', 'is one too many']],
  // The team has registered but has no slot.
  ['notReady checkIn manage how -+', [{status: 'created', ...SIGNED_UP}, 'registered']],
  ['rejoin leave notReady checkIn manage how -+', [{status: 'join', ...SIGNED_UP}, 'registered']],
  ['notReady manage -+', [{status: 'started', ...SIGNED_UP}, 'registered']],
  // Solo players get a "ready" badge only after the check-in, but a "not ready" badge at any time.
  ['', [{status: 'join', size: 1, checkinEnabled: true}, 'joined']],
  ['unmet -', [{status: 'join', size: 1, checkinEnabled: true}, 'joined', 'no longer fits']],
  ['+', [{status: 'checkin', size: 1, checkinEnabled: true}, 'checkedIn']],
  // The tournament was canceled or is over.
  ['cancelled ++', [{status: 'cancelled', checkinEnabled: true}, 'joined']],
  ['++', [{status: 'paid'}, 'finished', 'no longer fits']],
  ['++', [{status: 'paid'}, 'finished', 'has left']],
  // The team has missed the check-in.
  ['cancelled manage ++', [{status: 'seeding'}, 'cancelled']],
  ['cancelled', [{status: 'seeding', size: 1}, 'cancelled']],
  ['leave cancelled', [{status: 'seeding', ...CLASSIC}, 'cancelled']],
  // The tournament has the classic registration mode.
  ['starts steps leave', [{status: 'join', ...CLASSIC}, 'joined']],
  ['starts leave', [{status: 'seeding', ...CLASSIC}, 'joined']],
  ['', [{status: 'paid', ...CLASSIC, championshipStart: undefined}, 'joined']],
  // All slots are taken.
  ['full', [{status: 'join', ...FULL}]],
  ['join full', [{status: 'join', ...FULL, ...SIGNED_UP}]],
])('shows "%s" for %j (%#)', async (expected, args) => {
  expect(await getShownTexts(...args)).toBe(expected);
});
