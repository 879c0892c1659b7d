/*
 * Feeds request and socket actions through the `teams_next` reducer as plain function calls,
 * without a store or a server, and checks the teams that result. Most tests fold an array of
 * actions with `reduce(teams_next, state)`, so the array order is the order in which requests
 * start, events arrive and responses come back. Many start from `stateWithTeam`, which holds one
 * team, `t`, led by Zed. The last two tests run selectors on small hand-built states instead.
 */
import type {RootState} from '#/app/rootReducer';
import * as events from './events';
import {
  convertTemporaryTeam,
  deleteTeam,
  getTeamV2,
  getUserTeams,
  inviteUserV2,
  updateAvatar,
} from './requests';
import {
  makeSelectSortedMembers,
  makeSelectTeamInviteUserSummaries,
  makeSelectTeamsYouCanInviteUserTo,
} from './selectors';
import {teams_next} from './slice';
import {type TeamRecord, TeamStatus} from './types';

/**
 * Uses the same string as ID and nickname, so one list of names can be compared with both the
 * member entries and the ID lists.
 */
const createMembers = (...names: string[]) => names.map(guid => ({guid, nickname: guid}));
/**
 * Member events find their team through `meta.teamId`, which is `t` here, whereas events that
 * carry a whole team are stored under the `guid` in their payload.
 */
const createEventAction = ({dataActionType: type}: {dataActionType: string}, payload: object) => ({
  type,
  payload,
  meta: {teamId: 't'},
});

const team = {guid: 't', name: 'T', cover: 'a.jpg', leader: 'Zed', members: createMembers('Zed')};
const stateWithTeam = teams_next(
  undefined,
  createEventAction(events.teamUpdated, {'@type': 'team', ...team}),
);

test('replaces a team with the one from an event, but merges a team from a list', () => {
  const lists = {members_ids: ['Zed'], officers: [], pending_members: [], pending_members_ids: []};
  expect(stateWithTeam.entities.t).toEqual({...team, ...lists});
  const short = {guid: 't', name: 'U'};
  const listed = teams_next(stateWithTeam, getUserTeams.success('list', [short], {userId: 'Zed'}));
  expect(listed.entities.t).toMatchObject({name: 'U', cover: 'a.jpg'});
  // The same short record drops the cover when it comes from an event, because events replace the
  // stored team as a whole.
  expect(
    teams_next(stateWithTeam, createEventAction(events.teamUpdated, short)).entities.t?.cover,
  ).toBeUndefined();
});

// Each row gives the events in order, then the expected members and pending members. The repeated
// events check that Bea isn't added twice, the kick after an invite checks that it also clears a
// pending invite, and the fourth row lets her join without having been invited.
test.each<[(keyof typeof events)[], members: string[], pending: string[]]>([
  [['teamMemberInvited', 'teamMemberInvited'], ['Zed'], ['Bea']],
  [['teamMemberInvited', 'teamMemberRejected'], ['Zed'], []],
  [['teamMemberInvited', 'teamMemberKicked'], ['Zed'], []],
  [['teamMemberAccepted', 'teamMemberAccepted'], ['Zed', 'Bea'], []],
  [['teamMemberInvited', 'teamMemberAccepted', 'teamMemberQuit'], ['Zed'], []],
])('keeps the members and their IDs consistent after %j', (names, members, pending) => {
  const user = {'@type': 'user', ...createMembers('Bea')[0]};
  const {entities} = names
    .map(name => createEventAction({...events}[name], {user}))
    .reduce(teams_next, stateWithTeam);
  // The entries and their IDs are separate fields that the reducers update side by side, so both
  // are checked.
  expect(entities.t?.members).toEqual(createMembers(...members));
  expect(entities.t?.pending_members).toEqual(createMembers(...pending));
  expect(entities.t).toMatchObject({members_ids: members, pending_members_ids: pending});
});

test('a removed officer rejoins as a regular member', () => {
  const user = createMembers('Bea')[0];
  // The kick removes Bea from the member lists but leaves `officers` at `['Bea']`. Only the
  // `accepted` reducer takes her out of it, so without that step she would rejoin as an officer.
  const {entities} = [
    createEventAction(events.teamRolesUpdated, {
      ...team,
      members: createMembers('Zed', 'Bea'),
      officers: ['Bea'],
    }),
    createEventAction(events.teamMemberKicked, {user}),
    createEventAction(events.teamMemberAccepted, {user}),
  ].reduce(teams_next, stateWithTeam);
  expect(entities.t).toMatchObject({members_ids: ['Zed', 'Bea'], officers: []});
});

test('outdated responses don’t undo events or a deletion, but add missing fields', () => {
  const args = {id: 't', userId: 'Bea', upload_id: 'u'};
  // All four requests start before Bea joins, so their responses are older than the event. The
  // invite response would make her pending again and is ignored, the avatar response contributes
  // only its picture, and the response with the website is stored after the recorded changes have
  // been applied to it.
  const joined = [
    inviteUserV2.request('invite', args),
    updateAvatar.request('avatar', args),
    getUserTeams.request('list', args),
    getTeamV2.request('one', {teamId: 't'}),
    createEventAction(events.teamMemberAccepted, {user: createMembers('Bea')[0]}),
    inviteUserV2.success('invite', {...team, pending_members: createMembers('Bea')}, args),
    updateAvatar.success('avatar', {...team, avatar: 'new.jpg'}, args),
    getTeamV2.success('one', {...team, website: 'tigers.test'} as TeamRecord, {teamId: 't'}),
  ].reduce(teams_next, stateWithTeam);
  expect(joined.entities.t).toMatchObject({
    members: createMembers('Zed', 'Bea'),
    pending_members: [],
    avatar: 'new.jpg',
    website: 'tigers.test',
  });
  // The list was requested in `joined`, before the deletion, so its copy of the team is outdated
  // and must not bring the team back.
  const late = [
    deleteTeam.success('delete', team, args),
    getUserTeams.success('list', [team], args),
  ];
  expect(late.reduce(teams_next, joined).entities).toEqual({});
});

test('an older list of teams doesn’t make a saved team temporary again', () => {
  const args = {id: 't', teamName: 'T', userId: 'Zed'};
  // The conversion counts as a change made after the list request started, so the list's copy,
  // which is still temporary, is skipped.
  const {entities} = [
    getUserTeams.request('list', args),
    convertTemporaryTeam.success('save', {...team, status: TeamStatus.Permanent}, args),
    getUserTeams.success('list', [{...team, status: TeamStatus.Temporary}], args),
  ].reduce(teams_next, stateWithTeam);
  expect(entities.t?.status).toBe(TeamStatus.Permanent);
});

test('combines a response with the events that arrived during the request', () => {
  const args = {teamId: 't'};
  // Contains Amy, whom the stored team lacks, but not Bea. The expected members therefore need
  // both the response and the event.
  const response = {
    ...team,
    name: 'New',
    members: createMembers('Zed', 'Amy'),
    members_ids: ['Zed', 'Amy'],
  };
  // Simulates fetching the team while the named events arrive between the request and its
  // response.
  const read = (state: typeof stateWithTeam, ...pushes: (keyof typeof events)[]) =>
    [
      getTeamV2.request('one', args),
      ...pushes.map(name => createEventAction({...events}[name], {user: createMembers('Bea')[0]})),
      getTeamV2.success('one', response, args),
    ].reduce(teams_next, state).entities.t;
  // An unknown action yields the initial state, which has no teams. The event must be remembered
  // even then, although there is no stored team to apply it to.
  const first = teams_next(undefined, {type: 'init'});
  for (const before of [first, stateWithTeam]) {
    expect(read(before, 'teamMemberAccepted')).toMatchObject({
      name: 'New',
      members_ids: ['Zed', 'Amy', 'Bea'],
    });
  }
  // Disbanding also deletes the team's `newerChanges` entry. The success reducer takes the missing
  // entry as a sign of deletion and ignores the response.
  expect(read(stateWithTeam, 'teamMemberAccepted', 'teamDisbanded')).toBeUndefined();
});

test('stores a 403 error until a later request succeeds', () => {
  const denied = Object.assign(new Error(), {config: {}, response: {status: 403}});
  const args = {teamId: 't'};
  const refused = [getTeamV2.request('one', args), getTeamV2.failure('one', denied, args)].reduce(
    teams_next,
    undefined,
  );
  expect(refused?.requests.one).toMatchObject({status: 'failed', error: denied});
  // The failure deleted the `newerChanges` entry, so the retry needs its own request action to
  // create a new one. Without it, the response would be ignored.
  const letIn = [
    getTeamV2.request('one', args),
    getTeamV2.success('one', team as TeamRecord, args),
  ].reduce(teams_next, refused);
  expect(letIn?.requests.one?.status).toBe('loaded');
  expect(letIn?.entities.t).toMatchObject(team);
});

test('removes a team after a 404, and the user from teams missing in a complete list', () => {
  const gone = Object.assign(new Error(), {config: {}, response: {status: 404}});
  const reread = [
    getTeamV2.request('one', {teamId: 't'}),
    getTeamV2.failure('one', gone, {teamId: 't'}),
  ];
  const {entities, requests} = reread.reduce(teams_next, stateWithTeam);
  expect([entities, requests.one?.error]).toEqual([{}, gone]);

  // Loads the pages in the given order, with one letter per team ID, and returns the teams that
  // still have members. Teams the user was removed from stay in `entities` with an empty
  // `members_ids`, hence the filter.
  const listed = (...pages: [offset: number, ids: string][]) => {
    const query = (offset: number) => {
      const args = {userId: 'Zed', limit: 2, offset};
      // The reducer finds the other pages by computing their request IDs from the arguments, so
      // made-up IDs wouldn't work here.
      return {args, id: getUserTeams.getRequestIdAndPagination(args).requestId};
    };
    const actions = pages.flatMap(([offset, ids]) => {
      const {id, args} = query(offset);
      const teams = [...ids].map(guid => ({guid, name: guid, members_ids: ['Zed']}));
      return [getUserTeams.request(id, args), getUserTeams.success(id, teams, args)];
    });
    const {entities} = actions.reduce(teams_next, stateWithTeam);
    return Object.values(entities).flatMap(item => (item.members_ids?.length ? item.guid : []));
  };
  // With a limit of 2, the full page `ab` implies another page at offset 2. Until that is loaded,
  // the list is incomplete and `t` keeps its member. Page `c` is shorter than the limit and
  // completes the list, but not when the page at offset 0 is missing.
  expect(listed([0, 'ab'])).toEqual(['t', 'a', 'b']);
  expect(listed([0, 'ab'], [2, 'c'])).toEqual(['a', 'b', 'c']);
  expect(listed([2, 'c'])).toEqual(['t', 'c']);
  expect(listed([0, ''])).toEqual([]);
});

test('keeps the user in a temporary team until a list has contained the team', () => {
  const args = {userId: 'Zed', limit: 10, offset: 0};
  const id = getUserTeams.getRequestIdAndPagination(args).requestId;
  const receive = (...teams: TeamRecord[]) => [
    getUserTeams.request(id, args),
    getUserTeams.success(id, teams, args),
  ];
  const temporaryTeam = {...team, status: TeamStatus.Temporary};
  const created = createEventAction(events.teamUpdated, temporaryTeam);
  // The empty list is complete, but no earlier list contained this temporary team, so its absence
  // proves nothing.
  const unlisted = [created, ...receive()].reduce(teams_next, undefined);
  expect(unlisted?.entities.t?.members_ids).toEqual(['Zed']);
  // Once a list has contained the team, its absence from the next one means that Zed has left. The
  // IDs listed earlier have to be read before the new result is stored.
  const left = [...receive(temporaryTeam), ...receive()].reduce(teams_next, unlisted);
  expect(left?.entities.t?.members_ids).toEqual([]);
});

test('keeps invited players pending despite empty and outdated responses', () => {
  const teamArgs = {teamId: 't'};
  const listArgs = {userId: 'Zed', limit: 10, offset: 0};
  const list = getUserTeams.getRequestIdAndPagination(listArgs).requestId;
  const invite = (userId: string) => ({id: 't', userId});
  // The second invite's response stores both IDs, and the first one, which has no team, only
  // repeats Bea's. The list is older than these changes and is skipped. The last response also
  // lacks both players, but gets them back from the remembered changes.
  const {entities} = [
    getTeamV2.request('one', teamArgs),
    getUserTeams.request(list, listArgs),
    inviteUserV2.request('first', invite('Bea')),
    inviteUserV2.request('second', invite('Cy')),
    inviteUserV2.success('second', {...team, pending_members_ids: ['Bea', 'Cy']}, invite('Cy')),
    inviteUserV2.success('first', undefined, invite('Bea')),
    getUserTeams.success(list, [{...team, pending_members_ids: []}], listArgs),
    getTeamV2.success('one', {...team, pending_members_ids: []}, teamArgs),
  ].reduce(teams_next, stateWithTeam);
  expect(entities.t?.pending_members_ids).toEqual(['Bea', 'Cy']);
});

/**
 * Contains only the given slices, and the cast hides the rest. A selector that reads another slice
 * needs it in `others`.
 */
const createState = (teams: Record<string, Partial<TeamRecord>>, others = {}) =>
  ({teams_next: {entities: teams}, ...others}) as RootState;

test('sorts the leader first, then the officers, then everybody else by nickname', () => {
  // Al is both a member and pending but must appear once, and the officers are listed out of order
  // to show that they are sorted too.
  const t = {
    leader: 'Zed',
    officers: ['bob', 'Amy'],
    members: createMembers('carl', 'bob', 'Zed', 'Al', 'Amy'),
    pending_members: createMembers('Bea', 'Al'),
  };
  const sorted = makeSelectSortedMembers()(createState({t}), {teamId: 't'});
  expect(sorted).toEqual(createMembers('Zed', 'Amy', 'bob', 'Al', 'Bea', 'carl'));
});

test('managers of a team can invite players of its game who aren’t members', () => {
  const summary = (id: string, game = 'cs2') => [id, {id, nickname: id, games: [game]}];
  // Passing `summary` to `map` directly would make the array index its `game` argument.
  const summaries = [...['me', 'cy', 'bea', 'stranger'].map(id => summary(id)), summary('al', 'x')];
  const mine = {game: 'cs2', members_ids: ['me'], leader: 'me'};
  const state = createState(
    {
      led: {...mine, name: 'led'},
      managed: {...mine, name: 'managed', leader: 'cy', officers: ['me']},
      joined: {...mine, leader: 'cy'},
      otherGame: {...mine, game: 'x'},
      shared: {...mine, members_ids: ['me', 'bea']},
    },
    {
      session: {friends_ids: ['cy', 'al', 'bea', 'unknown']},
      userSummaries_next: {entities: Object.fromEntries(summaries)},
      users: {entities: {bea: {games: {cs2: {}}}}},
    },
  );
  const friendsFor = (teamId: string) =>
    makeSelectTeamInviteUserSummaries()(state, {teamId})?.map(({id}) => id);
  // Al plays another game, `unknown` has no summary and `stranger` isn't a friend. Bea is missing
  // from the second result because she is already in `shared`.
  expect([friendsFor('led'), friendsFor('shared')]).toEqual([['bea', 'cy'], ['cy']]);
  const teamsFor = (userId: string) =>
    makeSelectTeamsYouCanInviteUserTo()(state, {userId, currentUserId: 'me'})?.map(t => t.name);
  // Bea gets no invite to `joined`, which the current user doesn't manage, to `otherGame`, or to
  // `shared`. Cy has a summary but no entry in `users`, which gives undefined rather than an empty
  // list.
  expect([teamsFor('bea'), teamsFor('cy')]).toEqual([['led', 'managed'], undefined]);
});
