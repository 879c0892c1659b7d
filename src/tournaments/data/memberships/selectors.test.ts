/*
 * Checks the membership selectors against five memberships that vary in start time, tag, team,
 * status and user. The first test gives four selectors the same query and compares the IDs in
 * order. The second moves the clock while the state stays the same.
 */
import type {RootState} from '#/app/rootReducer';
import * as selectors from './selectors';

const NOW = Date.now();
/**
 * `more` is spread before `championship`, so it can replace the user, team or status but not the
 * championship.
 */
const createMembership = (id: string, minutes: number, more = {}, tags: string[] = []) => ({
  id,
  user: {id: 'me'},
  teamId: 'team',
  championshipStatus: 'inProgress',
  ...more,
  championship: {id, game: 'cs2', tags, championshipStart: NOW + minutes * 60_000},
});
const all = [
  createMembership('late', 202),
  createMembership('league', -195, {}, ['TEAM_LEAGUES_TOURNAMENT']),
  createMembership('left', 0, {teamId: undefined}),
  createMembership('over', -900, {championshipStatus: 'finished'}),
  createMembership('theirs', 0, {user: {id: 'other'}}),
];
const state = {
  session: {guid: 'me'},
  championshipMemberships_next: {entities: {...all}},
} as unknown as RootState;

// Only the second selector reads the status "past". The third doesn't filter by status, so "over"
// stays in its list, and it drops "league" because of the tag.
test.each([
  [selectors.makeSelectCurrentUserSortedJoinedChampionshipMemberships, 'league late'],
  [selectors.makeSelectCurrentUserChampionshipMembershipsByGameAndStatus, 'over'],
  [selectors.makeSelectSortedJoinedChampionshipMemberships, 'over late'],
  [selectors.makeSelectSortedUpcomingChampionshipMembershipsByGame, 'late'],
] as const)('filters and sorts memberships (%#)', (make, ids) => {
  const list = make()(state, {userId: 'me', gameId: 'cs2', status: 'past'});
  expect(list.map(({id}) => id).join(' ')).toBe(ids);
});

test('selects a championship that starts or started within 200 minutes', () => {
  const select = selectors.makeSelectCurrentUserUpcomingChampionship();
  // "late" is 202 minutes away and "league" started 195 minutes ago. Ten minutes later the
  // distances are 192 and 205, so the result changes.
  expect(select(state)?.id).toBe('league');
  jest.spyOn(Date, 'now').mockReturnValue(NOW + 10 * 60_000);
  expect(select(state)?.id).toBe('late');
});
