/*
 * Checks how the line-up screens and the team banner follow changes to a team while they are open.
 * renderWithTeam fakes the REST answers, seeds the store with the same cup and entry, and returns
 * sendTeamEvent, with which a test plays the events of members joining, quitting or disbanding the
 * team. The saved roster is me and gone while the team has me and Bo, so each test starts with one
 * free place of two. The later tests cover leaving the tournament, drafts of a line-up, and a
 * member list that is older than the roster.
 */
import {act, fireEvent, screen, waitFor} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {Text} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import {selectDraft} from '#/core/memory/drafts';
import zelvanApi from '#/core/rest/zelvanApi';
import type {ScreenProps} from '#/navigation/routes/params';
import {teamDisbanded, teamMemberAccepted, teamMemberQuit} from '#/teams/data/events';
import {getTeamV2} from '#/teams/data/requests';
import {
  championshipLeftAction,
  championshipSubscriptionUpdatedAction,
} from '#/tournaments/data/subscriptions/events';
import {renderInApp} from '../../../tests/renderInApp';
import {useTournaments} from '../screens/useTournaments';
import {useTeamBanner} from './banner/context';
import {SelectMembersSheets} from './banner/sheets/SelectMembersSheets';
import {TeamBannerProvider} from './banner/TeamBannerProvider';
import {TeamManage} from './roster/TeamManageScreen';
import {TeamPlayersSelection} from './roster/TeamPlayersSelectionScreen';

/** Renders `view` for a captain whose saved line-up contains a player who has left the team. */
function renderWithTeam(view: ReactElement, state: Partial<RootState> = {}) {
  const members = ['me', 'Bo'].map(guid => ({guid, nickname: guid}));
  const team = {guid: 't', name: 'Owls', members, members_ids: ['me', 'Bo']};
  // Cup and entry are declared further down, which works because this function runs only when a
  // request is sent, after both have been assigned.
  zelvanApi.setAdapter(async config => {
    const isTeam = config.baseURL?.endsWith('/teams');
    // The team is copied here, before the delay. A test that changes the team afterwards affects
    // only later requests, while a response already under way keeps the old member ids.
    const payload = isTeam ? {...team} : config.url?.includes('subscription') ? entry : cup;
    // The delay keeps a request pending long enough for a test to unmount the screen or dispatch
    // an event before the answer arrives.
    await new Promise(resolve => setTimeout(resolve, 100));
    return {data: {payload}, status: 200, statusText: '', headers: {}, config};
  });
  const cup = {id: 'c', status: 'join', matchConfiguration: {overview: {team_size: 2}}};
  const entry = {
    id: 's',
    championship: {id: 'c'},
    leader: 'me',
    roster: ['me', 'gone'],
    team: {id: 't', type: 'premade', status: 'STABLE', members: [{id: 'me'}, {id: 'gone'}]},
  };
  const registration = {id: 'r', competition: {id: 'c'}, players: [{id: 'me'}]};
  // The given state is spread first, so the session and the tournament data below win over slices
  // of the same name. Tests use it to add other slices, such as drafts.
  const rendered = renderInApp(view, {
    state: {
      ...state,
      session: {guid: 'me'},
      championship: {
        entities: {c: cup},
      },
      championshipRegistration: {entities: {r: registration}},
      championshipSubscriptions: {entities: {s: entry}},
    } as unknown as Partial<RootState>,
  });
  // The dispatch is wrapped in act so that the screen has rendered the change when this returns,
  // and tests can use getBy queries straight afterwards. The guid doubles as the nickname, which
  // is the label the checkboxes are found by. Disbanding concerns no single player, so it is sent
  // without a guid.
  const sendTeamEvent = ({dataActionType: type}: {dataActionType: string}, guid?: string) =>
    act(() => {
      const payload = {user: {guid, nickname: guid}};
      rendered.store.dispatch({type, payload, meta: {teamId: 't'}});
    });
  return {...rendered, team, sendTeamEvent};
}

/**
 * Prints the banner's state as text that tests can search for. A roster of me and Cy without
 * changes reads "me,Cy false". The second text shows currentRoster, which the banner exposes
 * separately from the edited subscription.
 */
function LineUpText() {
  const {temporarySubscription, haveUnsavedChanges, currentRoster} = useTeamBanner();
  return (
    <>
      <Text>{`${temporarySubscription?.roster} ${haveUnsavedChanges}`}</Text>
      <Text>{`The panel shows ${currentRoster?.map(({id}) => id)}`}</Text>
    </>
  );
}

test('lets another member take the place of a player who has left the team', async () => {
  const params = {championshipId: 'c', teamId: 't', mode: 'player', multipleSelect: true};
  const props = {route: {params}} as ScreenProps<'TeamPlayersSelection'>;
  renderWithTeam(<TeamPlayersSelection {...props} />);
  expect(await screen.findByRole('checkbox', {name: 'Bo'})).toBeEnabled();
});

test('deselects a player who leaves the team, and shows that a disbanded team is gone', async () => {
  const params = {championshipId: 'c', teamId: 't', mode: 'player', multipleSelect: true};
  const props = {route: {params}} as ScreenProps<'TeamPlayersSelection'>;
  const {sendTeamEvent} = renderWithTeam(<TeamPlayersSelection {...props} />);
  fireEvent.press(await screen.findByRole('checkbox', {name: 'Bo'}));
  // Cy joins while me and Bo hold both places, so the new checkbox appears but is disabled. It
  // becomes enabled below only because Bo's departure also removes Bo from the selection, which
  // leaves 1 of 2 places taken.
  sendTeamEvent(teamMemberAccepted, 'Cy');
  expect(screen.getByRole('checkbox', {name: 'Bo'})).toBeChecked();
  expect(screen.getByRole('checkbox', {name: 'Cy'})).toBeDisabled();
  sendTeamEvent(teamMemberQuit, 'Bo');
  expect(screen.getByRole('checkbox', {name: 'Cy'})).toBeEnabled();
  sendTeamEvent(teamDisbanded);
  expect(screen.getByText('No longer available')).toBeOnTheScreen();
});

test('deselects a player who leaves the picked team, and shows an error once that team is disbanded', async () => {
  // The button has to be a component of its own, because useTeamBanner needs to be called below
  // the provider.
  function OpenButton() {
    const {selectPremadeTeam} = useTeamBanner();
    return <Text onPress={() => selectPremadeTeam('t')}>Open</Text>;
  }
  const {sendTeamEvent} = renderWithTeam(
    <TeamBannerProvider championshipId="c">
      <LineUpText />
      <OpenButton />
      <SelectMembersSheets />
    </TeamBannerProvider>,
  );
  // Wait until the banner has its line-up before opening the sheet.
  await screen.findByText('me false');
  // The sheet's library warns because there are no native views in tests.
  jest.spyOn(console, 'warn').mockImplementation();
  await act(async () => fireEvent.press(screen.getByText('Open')));
  fireEvent.press(await screen.findByRole('checkbox', {name: 'Bo'}));
  expect(screen.getByText('2 of 2 selected')).toBeOnTheScreen();
  sendTeamEvent(teamMemberQuit, 'Bo');
  expect(screen.getByText('1 of 2 selected')).toBeOnTheScreen();
  // Bo's return puts the team back at two members before it is disbanded.
  sendTeamEvent(teamMemberAccepted, 'Bo');
  sendTeamEvent(teamDisbanded);
  // Replaces the adapter of renderWithTeam, so that the request sent by the press on Confirm is
  // rejected and has to end in the error toast.
  zelvanApi.setAdapter(() => Promise.reject(new Error()));
  fireEvent.press(screen.getByRole('button', {name: 'Confirm'}));
  // The toast is hidden until its animation starts.
  await screen.findByText('Unknown error occured', {includeHiddenElements: true});
});

test('removes departed players from the line-up without marking it as changed', async () => {
  renderWithTeam(
    <TeamBannerProvider championshipId="c">
      <LineUpText />
    </TeamBannerProvider>,
  );
  expect(await screen.findByText('me false')).toBeOnTheScreen();
  // Both values are checked, since the edited roster and the displayed one could differ in whether
  // they still contain gone.
  expect(screen.getByText('The panel shows me')).toBeOnTheScreen();
});

const IDS = {championshipId: 'c', teamId: 't'};

test.each([
  ['a line-up', <TeamManage key="" route={{params: IDS}} />],
  [
    'the player selection',
    <TeamPlayersSelection key="" route={{params: {...IDS, mode: 'player'}}} />,
  ],
])('%s shows that the team was removed from the tournament', async (_, view) => {
  const {store} = renderWithTeam(view);
  // The name can appear more than once on a screen, where findByText would throw. Waiting for it
  // ensures that the content was visible before the entry is removed.
  await screen.findAllByText('me');
  // The event carries just the ids of the entry and its tournament, without a roster or a team.
  const entity = {id: 's', championship: {id: 'c'}};
  act(() => void store.dispatch(championshipLeftAction({entity})));
  expect(await screen.findByText('No longer available')).toBeOnTheScreen();
});

test('keeps the line-up of a closed screen as a draft until the team has joined', async () => {
  const lineUp = {leader: 'me', roster: ['me', 'Bo'], substitutes: [], coaches: []};
  const params = {championshipId: 'c', teamId: 't', isJoinTournament: true, lineUp};
  const {store} = renderWithTeam(<TeamManage route={{params}} />);
  fireEvent.press(await screen.findByRole('button', {name: 'Join tournament'}));
  // The join request takes 100 ms to be answered, so the screen closes while it is still pending
  // and the draft has to be there.
  screen.unmount();
  const draft = () => selectDraft(store.getState(), 'lineUp c t');
  expect(draft()).toEqual(lineUp);
  // Leaving the screen logs an error, because there is no previous screen in this test.
  const logError = jest.spyOn(console, 'error').mockImplementation();
  // The logged POP action shows that the join has finished and the closed screen's code has tried
  // to go back. Checking the draft any earlier could still find it.
  await waitFor(() => expect(logError).toHaveBeenCalledWith(expect.stringContaining('POP')));
  logError.mockRestore();
  expect(draft()).toBeUndefined();
});

test('ignores a draft with another captain, so that the player can still join', async () => {
  const params = {championshipId: 'c', teamId: 't', isJoinTournament: true};
  // The session belongs to me, so this draft names someone else as captain. If it were used, the
  // join button would not be enabled for this player.
  const lineUp = {leader: 'Bo', roster: ['me', 'Bo']};
  // The key consists of lineUp, the tournament id and the team id, the same form in which the test
  // above reads a draft.
  const drafts = {kept: {'lineUp c t': lineUp}, open: {}, sent: {}};
  renderWithTeam(<TeamManage route={{params}} />, {drafts});
  expect(await screen.findByRole('button', {name: 'Join tournament'})).toBeEnabled();
});

test('keeps a player in the line-up who joined after the team was loaded', async () => {
  // Loads the tournament data next to the banner, so that the test has the requests of a page as
  // well as the provider.
  function Page() {
    useTournaments({championshipId: 'c'});
    return (
      <TeamBannerProvider championshipId="c">
        <LineUpText />
      </TeamBannerProvider>
    );
  }
  const {store, team} = renderWithTeam(<Page />);
  await screen.findByText('me false');
  // Copies the stored entry and changes only its roster, so the update below differs from the
  // present state in nothing but Cy.
  const entity = {...store.getState().championshipSubscriptions.entities.s, roster: ['me', 'Cy']};
  // The response to this request doesn't contain the new player yet.
  await act(async () => void store.dispatch(getTeamV2({teamId: 't'}, {force: true})));
  // The order matters: the request above has already copied the team with me and Bo, so its answer
  // is outdated when it arrives. Requests from here on return me and Cy.
  team.members_ids = ['me', 'Cy'];
  act(() => void store.dispatch(championshipSubscriptionUpdatedAction({entity})));
  // If the outdated member list were trusted, Cy would be taken for a departed player and the text
  // would stay at "me false".
  expect(await screen.findByText('me,Cy false')).toBeOnTheScreen();
});
