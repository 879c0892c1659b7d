/*
 * Renders the team selection against a fake backend and checks that a temporary team is missing,
 * first from the list and then from the teams that a user can be invited to.
 */
import {screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import type {ScreenProps} from '#/navigation/routes/params';
import {makeSelectTeamsYouCanInviteUserTo} from '#/teams/data/selectors';
import {renderInApp} from '../../../../tests/renderInApp';
import {SelectTeam} from './SelectTeamScreen';

test('does not offer a temporary team for other tournaments or for invitations', async () => {
  // Both teams share these fields, so the status is the only difference that can explain why one
  // is left out.
  const fields = {game: 'cs2', leader: 'me', members_ids: ['me']};
  const teams = [
    {...fields, guid: 'own', name: 'Owls'},
    {...fields, guid: 'made', name: 'Team 7', status: 'TEMPORARY'},
  ];
  // With a team size of 1, a team with a single member is large enough.
  const cup = {id: 'c', status: 'join', matchConfiguration: {overview: {team_size: 1}}};
  // Answers by base URL: the team list for addresses with "/teams", and the championship for all
  // others.
  zelvanApi.setAdapter(async config => {
    const payload = config.baseURL?.includes('/teams') ? teams : cup;
    return {data: {payload}, status: 200, statusText: '', headers: {}, config};
  });
  const params = {game: 'cs2', championshipId: 'c'};
  const {store} = renderInApp(
    <SelectTeam {...({route: {params}} as ScreenProps<'SelectTeam'>)} />,
    {
      state: {
        session: {guid: 'me'},
        users: {entities: {bo: {games: {cs2: {}}}}, requests: {}},
      } as unknown as Partial<RootState>,
    },
  );
  // Waiting for the regular team first proves that the list has loaded. Otherwise the absence of
  // the other team would prove nothing.
  expect(await screen.findByText('Owls')).toBeOnTheScreen();
  expect(screen.queryByText('Team 7')).toBeNull();
  const args = {userId: 'bo', currentUserId: 'me'};
  // Reads from the store that the screen has just filled, so this check must come after the
  // rendering.
  const invitableTeams = makeSelectTeamsYouCanInviteUserTo()(store.getState(), args);
  expect(invitableTeams?.map(({name}) => name)).toEqual(['Owls']);
});
