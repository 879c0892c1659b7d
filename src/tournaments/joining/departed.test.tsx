/*
 * Checks that a saved line-up naming a player outside the team neither blocks the player selection
 * nor counts as an edit. Both tests render through draw, which seeds the store with a cup for
 * teams of two and an entry whose roster is me and gone. The team itself, with me and Bo as
 * members, comes from the fake REST adapter.
 */
import {screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {Text} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import type {ScreenProps} from '#/navigation/routes/params';
import {renderInApp} from '../../../tests/renderInApp';
import {useTeamBanner} from './banner/context';
import {TeamBannerProvider} from './banner/TeamBannerProvider';
import {TeamPlayersSelection} from './roster/TeamPlayersSelectionScreen';

/** A captain whose line-up of two still names a player who has left the team. */
function draw(view: ReactElement) {
  const members = ['me', 'Bo'].map(guid => ({guid, nickname: guid}));
  const team = {guid: 't', name: 'Owls', members, members_ids: ['me', 'Bo']};
  // Only requests whose base URL ends in /teams get an answer. The rest throw, so the cup and the
  // entry have to come from the seeded store.
  zelvanApi.setAdapter(async config => {
    if (!config.baseURL?.endsWith('/teams')) throw new Error('down');
    return {data: {payload: team}, status: 200, statusText: '', headers: {}, config};
  });
  const cup = {id: 'c', status: 'join', matchConfiguration: {overview: {team_size: 2}}};
  const entry = {
    id: 's',
    championship: {id: 'c'},
    leader: 'me',
    roster: ['me', 'gone'],
    team: {id: 't', status: 'STABLE'},
  };
  renderInApp(view, {
    state: {
      session: {guid: 'me'},
      championship: {entities: {c: cup}, requests: {}},
      championshipSubscriptions: {entities: {s: entry}, requests: {}},
    } as unknown as Partial<RootState>,
  });
}

test('the place of who has left can be filled from the roster', async () => {
  const params = {championshipId: 'c', teamId: 't', mode: 'player', multipleSelect: true};
  const props = {route: {params}} as ScreenProps<'TeamPlayersSelection'>;
  draw(<TeamPlayersSelection {...props} />);
  // If gone still took a place, the roster would fill both places of team_size 2 and Bo could not
  // be ticked.
  expect(await screen.findByRole('checkbox', {name: 'Bo'})).toBeEnabled();
});

test('the banner edits a line-up without who has left, which is no change to save', async () => {
  function Draft() {
    const {temporarySubscription, haveUnsavedChanges} = useTeamBanner();
    return <Text>{`${temporarySubscription?.roster} ${haveUnsavedChanges}`}</Text>;
  }
  draw(
    <TeamBannerProvider championshipId="c">
      <Draft />
    </TeamBannerProvider>,
  );
  // The template string joins the roster with commas, so a kept player would read as "me,gone".
  expect(await screen.findByText('me false')).toBeOnTheScreen();
});
