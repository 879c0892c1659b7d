/*
 * Checks that the leave sheet ignores a press that comes right after its action has changed from
 * leaving the team to disbanding it. The user starts as an ordinary player, and a registration
 * event then makes them the leader while the sheet is open. The adapter records the URL of each
 * request, which shows whether a press has sent anything.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {competitionRegistrationUpdated} from '#/tournaments/data/registration/events';
import {renderInApp} from '../../../../tests/renderInApp';
import {TeamBannerContext, useTeamBanner} from '../banner/context';
import {LeaveTeamSheet} from './LeaveTeamSheet';

const createRegistration = (role: string) => ({
  id: 'r',
  competition: {id: 'c'},
  players: [{id: 'me', roles: [role]}],
});

function OpenSheet() {
  return (
    <TeamBannerContext value={{...useTeamBanner(), currentBottomSheet: 'leave'}}>
      <LeaveTeamSheet championshipId="c" />
    </TeamBannerContext>
  );
}

test('ignores a press if the player has just become the captain', async () => {
  jest.useFakeTimers({doNotFake: ['queueMicrotask']});
  const pass = (ms: number) => act(async () => void (await jest.advanceTimersByTimeAsync(ms)));
  const removed: unknown[] = [];
  zelvanApi.setAdapter(config => {
    removed.push(config.url);
    // The promise never settles, so the request stays pending and no result toast can affect the
    // test.
    return new Promise(() => {});
  });
  const entry = {id: 's', championship: {id: 'c'}, roster: ['me', 'bo'], team: {id: 't'}};
  const {store} = renderInApp(<OpenSheet />, {
    state: {
      session: {guid: 'me'},
      championshipRegistration: {entities: {r: createRegistration('PLAYER')}},
      championshipSubscriptions: {entities: {s: entry}},
    } as unknown as Partial<RootState>,
  });
  await pass(1000);
  expect(screen.getByText('Leave team')).toBeOnTheScreen();
  const type = competitionRegistrationUpdated.dataActionType;
  const payload = {registration: createRegistration('LEADER')};
  act(() => void store.dispatch({type, payload}));
  fireEvent.press(screen.getByText('Disband the team'));
  await pass(1000);
  // The press came directly after the label had changed, so no request has gone out even a second
  // later. That second also ends the period in which presses are ignored, so the next press
  // counts.
  expect(removed).toEqual([]);
  fireEvent.press(screen.getByText('Disband the team'));
  await pass(0);
  expect(removed).toHaveLength(1);
});
