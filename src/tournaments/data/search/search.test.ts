/*
 * Tests how search filters are converted, under which keys pages are stored, and how joining or
 * leaving a tournament changes its number of players. The reducers are called directly with
 * success actions and events, without a store or a server. The last test sends the same event
 * through the search and the featured recommendations, which hold the count under different field
 * names.
 */
import {createEntitiesState} from '#/core/requests/createDomain';
import {getFeaturedRecommendations} from '../featured/requests';
import {featuredRecommendations} from '../featured/slice';
import type {TournamentsFilter} from '../filters/types';
import {
  championshipJoinedAction,
  championshipLeftAction,
  championshipSubscriptionUpdatedAction,
} from '../subscriptions/events';
import {searchTournaments, toSearchParams} from './requests';
import {clearTournamentSearches, tournamentSearches} from './slice';

// Each row has a filter and its expected parameters. `toEqual` ignores undefined properties, so an
// empty object means that all of the filter's fields were omitted.
test.each<[TournamentsFilter, object]>([
  [{query: '', prize: {amount: 0}, organizer: {partner: false}, sort: {}}, {}],
  [
    {game: [], region: [], status: [], format: [], gameMode: [], prize: {type: []}, skill: 4},
    {skill: 4},
  ],
  [
    {status: ['upcoming', 'ongoing'], skill: 4, joinableOnly: false},
    {status: 'upcoming,ongoing', skill: 4, joinableOnly: false},
  ],
  [{prize: {type: ['a', 'b'], amount: 500}}, {'prize.type': 'a,b', 'prize.amount': '[gt]500'}],
  [
    {sort: {type: 'starting', sortDescending: true}, organizer: {partner: true}},
    {sort: '-starting', 'organizer.partner': true},
  ],
])('converts the filter %j to the parameters %j', (filter, params) => {
  expect(toSearchParams(filter)).toEqual(params);
});

/**
 * Builds the success action of a search that found one tournament, "cup". The offset also goes
 * into the request ID, so the two pages count as separate requests.
 */
const page = (offset: number, count?: number) =>
  searchTournaments.success(
    `page ${offset}`,
    {results: [{id: 'cup', number_of_players_joined: count}]},
    {params: {}, limit: 10, offset},
  );

test('stores a first page by its filter only, and clears all pages', () => {
  // The undefined initial value makes the reducer start from its own initial state.
  const state = [page(0), page(10)].reduce(tournamentSearches, undefined as never);
  // At offset 0 the key is made from the empty filter alone, which gives "all". At offset 10 it
  // also contains the limit and the offset.
  expect(Object.keys(state.entities)).toEqual(['all', 'limit|10/offset|10/params|()']);
  expect(tournamentSearches(state, clearTournamentSearches())).toEqual(createEntitiesState());
});

// The numbers are the count before and after the event. A leave at 0 stays at 0, an unknown count
// stays unknown, and an update of a subscription changes nothing.
test.each([
  ['a join', championshipJoinedAction, 3, 4],
  ['a leave', championshipLeftAction, 3, 2],
  ['a leave', championshipLeftAction, 0, 0],
  ['a join', championshipJoinedAction, undefined, undefined],
  ['an update', championshipSubscriptionUpdatedAction, 3, 3],
])('all lists show the right number of players after %s (%#)', (_, create, before, after) => {
  const event = create({entity: {championship: {id: 'cup'}}});
  // Both pages contain the same tournament, so the event must change the count in each of them and
  // not stop at the first match.
  const {entities} = [page(0, before), page(10, before), event].reduce(
    tournamentSearches,
    undefined as never,
  );
  expect(
    Object.values(entities).map(({results}) => results?.[0]?.number_of_players_joined),
  ).toEqual([after, after]);

  const featured = getFeaturedRecommendations.success(
    'read',
    {results: [{id: 'cup', number_of_members: before}]},
    {},
  );
  // The inner call stores the recommendation and the outer one applies the event to it.
  expect(
    featuredRecommendations(featuredRecommendations(undefined, featured), event).entities.cup
      ?.number_of_members,
  ).toBe(after);
});
