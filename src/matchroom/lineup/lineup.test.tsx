/*
 * Tests the lineup screen and the notice that leads to it against a fake API adapter. The adapter
 * answers from `current` and `entered`, which a test can replace before rendering or before a
 * refetch, and it stores posted data in `saved`. The signed-in user is `me`, the co-leader of
 * `faction2`. The lineup tests render through `WithHeader`, because the counter and the Save
 * button are in the navigation header.
 */
import {useNavigation} from '@react-navigation/native';
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {InternalAxiosRequestConfig} from 'axios';
import {useLayoutEffect} from 'react';
import type {RootState} from '#/app/rootReducer';
import {realtimeResumed} from '#/core/device/resumeCount';
import zelvanApi from '#/core/rest/zelvanApi';
import {renderInApp} from '../../../tests/renderInApp';
import {MatchroomSubstitution} from './MatchroomSubstitution';
import {TeamLineup} from './TeamLineupScreen';

/**
 * The ID doubles as the nickname, which is the checkbox's accessibility label. That is why the
 * tests can find a player's checkbox by ID.
 */
const members = (...ids: string[]) => ids.map(id => ({id, nickname: id}));

/** The team's registration. In `match`, the player `me` has been replaced by `sub`. */
const subscription = {
  id: 's',
  championship: {id: 'c'},
  leader: 'cap',
  roster: ['cap', 'me'],
  substitutes: ['sub'],
  team: {members: members('cap', 'me', 'sub')},
};
/**
 * The state must be SUBSTITUTION, or `TeamLineup` would close itself as soon as it is rendered.
 */
const match = {
  id: 'm',
  version: 1,
  state: 'SUBSTITUTION',
  entity: {type: 'championship', id: 'c'},
  substitution: {endTime: new Date(Date.now() + 60_000).toISOString()},
  teams: {
    faction1: {leader: 'you', roster: members('you')},
    faction2: {
      leader: 'cap',
      coLeader: 'me',
      roster: members('cap', 'sub'),
      substitutes: members('me'),
    },
  },
};

/**
 * The parsed body of the latest POST request.
 */
let saved: unknown;
let current: object;
let entered: object;
// Tests reassign these two, so each test has to start from the defaults again.
beforeEach(() => {
  current = match;
  entered = subscription;
});
zelvanApi.setAdapter(async (config: InternalAxiosRequestConfig) => {
  const url = `${config.baseURL}${config.url}`;
  if (config.method === 'post') {
    saved = JSON.parse(config.data);
    // Never settles, so saving stays in progress. A response would set the status to loaded and
    // make the screen go back.
    return new Promise(() => {});
  }
  if (url.includes('/match/v')) {
    return {data: {payload: current}, status: 200, statusText: '', headers: {}, config};
  }
  // With a team size of 2, two selected players make the lineup complete and enable Save.
  const championship = {id: 'c', matchConfiguration: {overview: {team_size: 2}}};
  const payload = url.includes('/user/') ? entered : championship;
  return {data: {payload}, status: 200, statusText: '', headers: {}, config};
});

const state = {
  session: {guid: 'me'},
  matches: {entities: {m: match}},
} as unknown as Partial<RootState>;

/**
 * `setOptions` merges options, so showing the header here keeps the title and the button that
 * `TeamLineup` sets.
 */
function WithHeader() {
  const navigation = useNavigation();
  useLayoutEffect(() => navigation.setOptions({headerShown: true}), [navigation]);
  return <TeamLineup route={{params: {championshipId: 'c', matchId: 'm'}}} />;
}

// The match's roster is `cap` and `sub`, while the registered roster is `cap` and `me`. The match
// wins because at least one of its players is eligible.
test('starts with the current players, even if the co-captain isn’t one of them', async () => {
  renderInApp(<WithHeader />, {state});
  // Lets the fake responses arrive and the resulting renders finish before anything is checked.
  await act(async () => {});
  const isIn = (name: string) => screen.getByLabelText(name).props.accessibilityState?.checked;
  expect(['cap', 'me', 'sub'].map(isIn)).toEqual([true, false, true]);
  await act(async () => fireEvent.press(screen.getByText('Save')));
  expect(saved).toEqual({matchId: 'm', team: 'faction2', roster: ['cap', 'sub'], leader: 'cap'});
});

// In the first two cases no current player is found, so the registered `cap` and `me` are
// preselected. In the third, `TeamLineup` itself doesn't look at `hasLeft`, so the player must be
// gone from the roster it selects. Otherwise the counter would show 3/2.
test.each([
  ['the match has no players yet', undefined, [true, true, false]],
  ['the match has an empty roster', [], [true, true, false]],
  ['a player has left', [...members('cap', 'sub'), {id: 'me', hasLeft: true}], [true, false, true]],
])('starts with a complete lineup if %s', async (_, roster, chosen) => {
  // The changed match goes into both the adapter and the initial store, so that the refetch
  // doesn't bring back the default roster.
  const faction2 = {...match.teams.faction2, roster};
  current = {...match, teams: {...match.teams, faction2}};
  renderInApp(<WithHeader />, {
    state: {...state, matches: {entities: {m: current}}} as unknown as Partial<RootState>,
  });
  await act(async () => {});
  const isIn = (name: string) => screen.getByLabelText(name).props.accessibilityState?.checked;
  expect(['cap', 'me', 'sub'].map(isIn)).toEqual(chosen);
  expect(screen.getByText('2/2')).toBeOnTheScreen();
});

// `sub` is still registered and in the match, but not among the team's members. Filtering leaves
// only `cap`, hence 1/2. Selecting `me` then fills the lineup and enables Save.
test('doesn’t count or save a substitute who has left the team', async () => {
  entered = {...subscription, team: {members: members('cap', 'me')}};
  renderInApp(<WithHeader />, {state});
  await act(async () => {});
  expect(screen.getByText('1/2')).toBeOnTheScreen();
  fireEvent.press(screen.getByLabelText('me'));
  await act(async () => fireEvent.press(screen.getByText('Save')));
  expect(saved).toMatchObject({roster: ['cap', 'me']});
});

test('allows choosing a lineup before the clocks have been compared', async () => {
  renderInApp(<MatchroomSubstitution matchId="m" />, {state});
  await act(async () => {});
  expect(screen.getByText('Choose lineup')).toBeOnTheScreen();
});

// The match room isn't rendered here, so the new roster can only arrive through the lineup
// screen's own `useGetMatch`. Nothing has been selected by hand, so the checkboxes still follow
// the match.
test('updates the lineup after a reconnect, although the match room is covered', async () => {
  const {store} = renderInApp(<WithHeader />, {state});
  await act(async () => {});
  const {faction1, faction2} = match.teams;
  const teams = {faction1, faction2: {...faction2, roster: members('cap', 'me')}};
  current = {...match, version: 2, teams};
  await act(async () => void store.dispatch(realtimeResumed()));
  expect(screen.getByLabelText('me').props.accessibilityState?.checked).toBe(true);
});
