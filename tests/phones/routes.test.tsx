/*
 * Opens every visit, checks it for faults and compares its outline with the committed one. Further
 * tests cover going back, loading a second page and rendering the app again. The tests share the
 * app's state, so their order matters: the Android back test runs first, and routes that change
 * badges come last among the visits.
 */
import {Platform} from 'react-native';
import {GAMES, getPlayerId, HUBS, TOURNAMENTS} from '#sandbox/world/story';
import {getAllVisits, type Visit} from '../visit';
import {getRouteAfterBack, openVisit, remountRoot, scrollToEnd} from './app';
import {checkOutline} from './outlineFiles';

if (Platform.OS === 'android') {
  // This test must be the first, because the app starts on the page of the last selected game.
  test('returns from a game to the game library', async () => {
    expect(await getRouteAfterBack('CurrentGame')).toBe('GameLibrary');
  });
}

test('every route has an entry in tests/visits', () => {
  const {SCREENS, TAB_SCREENS} = require('#/app/screens');
  const visited = new Set<string>(getAllVisits().map(([route]) => route));
  // Lists the names of the missing routes, so a failure shows which ones need a visit.
  expect(Object.keys({...SCREENS, ...TAB_SCREENS}).filter(name => !visited.has(name))).toEqual([]);
});

/**
 * These routes are opened last, because they mark messages and notifications as read, which changes
 * the badges in the tab bar.
 */
const READING_ROUTES = ['Messages', 'Notifications'];
const isReading = ([route]: [string, ...unknown[]]) => Number(READING_ROUTES.includes(route));
/**
 * Reading routes count as 1 and others as 0, which moves them to the end. The sort is stable, so
 * the order is otherwise unchanged.
 */
const visits = getAllVisits().sort((a, b) => isReading(a) - isReading(b));

test.each(visits)('opens %s without faults', async (route, visit, area) => {
  const {faults, outline} = await openVisit(route, visit);
  // Must come before the outline check, so that an update run doesn't save the outline of a screen
  // with faults.
  expect(faults).toEqual([]);
  checkOutline(area, visit, outline);
});

const getPlayerParams = () => ({type: 'user', query: 'pike'});
const getTournamentParams = () => ({id: TOURNAMENTS.emberRoyale.id});
const getHubParams = () => ({id: HUBS.emberNights.id});

// Some lists appear only after presses, such as the hub's leaderboard, so those visits include
// them.
test.each<[string, Visit?]>([
  ['BlockedProfiles'],
  ['Home'],
  ['MatchHistory', {params: () => ({data: {id: getPlayerId('Jun'), gameId: GAMES.siege.id}})}],
  ['Matches'],
  ['Notifications'],
  ['SeeAllSearchResults', {params: getPlayerParams}],
  ['Hub', {params: getHubParams, presses: [['Leaderboard', 'Participant']]}],
  ['Championship', {params: getTournamentParams, presses: [['Teams', 'Kindling']]}],
])('loads the second page of %s after scrolling to the end', async (route, visit = {}) => {
  await openVisit(route, visit);
  const {rowsBefore, rowsAfter} = await scrollToEnd();
  expect(rowsAfter).toBeGreaterThan(rowsBefore);
});

// The flag tells whether the old root is removed late, so both orders of removing and rendering
// are covered.
test.each([
  ['after the old root is removed', false],
  ['before the old root is removed', true],
])('keeps the open screens if the app is rendered again %s', async (_, isOldRootLate) => {
  expect(await remountRoot(isOldRootLate)).toEqual([]);
});
