/*
 * Runs the reducers for recent searches, filters and drafts directly, without a store. The tests
 * fold lists of actions over a reducer. Passing undefined as the first state makes the reducer
 * start from its own initial state, so the tests share no reducer state.
 */
import {RESTORED} from '#/core/store/persistence';
import {
  deleteDraft,
  drafts,
  openFormReaders,
  saveDraft,
  saveOpenForms,
  saveSubmittedDraft,
} from './drafts';
import {recentSearch} from './recentSearch';
import * as filters from './searchFilter';

test('recent searches have no duplicates, start with the newest and are limited to eleven', () => {
  const pick = (state: ReturnType<typeof recentSearch>, guid: string) =>
    recentSearch(state, {type: 'ADD_FRIENDS_RECENT_SEARCH', payload: {guid}});
  const guids = (state: ReturnType<typeof recentSearch>) => state.friends.map(({guid}) => guid);
  const many = Array.from({length: 12}, (_, i) => String(i));
  // Twelve picks leave eleven entries, the new one plus ten others, so '0' has dropped out.
  const full = many.reduce(pick, recentSearch(undefined, {type: 'start'}));
  expect(guids(full)).toEqual([...many].reverse().slice(0, 11));
  // '1' is now the oldest entry. Picking it again moves it to the front without making the list
  // longer.
  expect(guids(pick(full, '1'))).toEqual(['1', ...guids(full).filter(guid => guid !== '1')]);

  const find = (guid?: string) => ({
    type: 'ADD_GLOBAL_RECENT_SEARCH',
    payload: {item: {guid}, profileType: 'team'},
  });
  // The item without a guid gets the id '' and counts as an entry of its own. The second 'a'
  // replaces the first one.
  const found = [find('a'), find(), find('b'), find('a')].reduce(recentSearch, full);
  expect(found.globalSearch.map(({item}) => item.guid)).toEqual(['a', 'b', undefined]);
  expect(found.friends).toBe(full.friends);
});

test('a filter can be staged, applied and reset', () => {
  const {searchFilter, SearchFilterType, setFilter, setDefaultFilter, stageFilter} = filters;
  const type = SearchFilterType.tournaments;
  const [all, mine] = [{region: 'EU'}, {region: 'EU', isMine: true}];
  const run = (...actions: Parameters<typeof searchFilter>[1][]) =>
    actions.reduce(searchFilter, undefined as never).entity;

  const staged = [setDefaultFilter({type, filters: all}), stageFilter({type, filters: mine})];
  // Setting the default overwrites all three fields, so staging must come second to survive.
  expect(run(...staged).tournaments).toEqual({
    defaultFilter: all,
    params: all,
    stagedParams: mine,
  });
  expect(run(...staged, filters.applyFilter()).tournaments.params).toEqual(mine);
  expect(run(...staged, filters.resetFilter()).tournaments.stagedParams).toEqual(all);
  expect(run(setFilter({type: 'unknown' as never, filters: all}))).toEqual({
    tournaments: {defaultFilter: {}},
    tournamentMatches: {defaultFilter: {}},
    gameTournaments: {defaultFilter: 'upcoming'},
  });
});

test('the oldest draft is deleted when there are too many', () => {
  const keep = (i: number) => saveDraft(`results ${i}`, []);
  // Saving 0 again makes it newer than 1, so 1 is the oldest when the 101st key arrives.
  const kept = [...Array.from({length: 100}, (_, i) => keep(i)), keep(0), keep(100)];
  const full = kept.reduce(drafts, undefined as never).kept;
  expect([full['results 0'], full['results 1'], full['results 100']]).toEqual([[], undefined, []]);
});

test('the draft of an open form is deleted when the form has been submitted', () => {
  const post = () => saveDraft('unsent 1', {requestId: '1', body: 'Hello'});
  // The set of readers is shared by the module, so the reader is removed again after the forms
  // have been saved.
  openFormReaders.add(post);
  const left = drafts(undefined, saveOpenForms());
  openFormReaders.delete(post);
  expect(left.open).toHaveProperty('unsent 1');
  expect(drafts(left, deleteDraft('unsent 1')).open).toEqual({});
});

test('a draft that was being sent is restored after a restart, unless it arrived or was changed', () => {
  const written = (body: string) => saveDraft('unsent 1', {requestId: '1', body});
  const run = (...actions: Parameters<typeof drafts>[1][]) =>
    [saveSubmittedDraft(written('Hello').payload), ...actions, {type: RESTORED}].reduce(
      drafts,
      undefined as never,
    ).kept;
  expect(run()).toEqual({'unsent 1': {requestId: '1', body: 'Hello'}});
  expect(run(deleteDraft('unsent 1'))).toEqual({});
  // The later text wins over the submitted 'Hello'.
  expect(run(written('Hello'), written('Hello all'))).toEqual({
    'unsent 1': {requestId: '1', body: 'Hello all'},
  });
});
