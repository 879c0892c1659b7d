/*
 * Checks that each listed screen asks for its data again when the user comes back to it. The test
 * opens the screen in a small stack of its own, covers it with an empty page and goes back, while
 * a fake adapter records the requested URLs. It compares the number of matching requests after
 * each of these steps.
 */
import {
  createNavigationContainerRef,
  NavigationContainer,
  NavigationIndependentTree,
} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {act} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {View} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {GameScreen} from '#/games/page/GameScreen';
import {HubsScreen} from '#/hubs/list/HubsScreen';
import {MissionScreen} from '#/missions/mission/MissionScreen';
import {TeamsScreen} from '#/teams/list/TeamsScreen';
import {SelectTeam} from '#/tournaments/joining/roster/SelectTeamScreen';
import {MyTournaments} from '#/tournaments/screens/mine/MyTournamentsScreen';
import {renderInApp} from '../../tests/renderInApp';

/**
 * The screen below stays mounted in a native stack while another covers it, so going back gives it
 * focus without a new mount.
 */
const Stack = createNativeStackNavigator();

/** The data of these screens can change on screens above them, and no realtime event reports it. */
test.each<[string, ComponentType<never>, object, string]>([
  ['the tournaments of a player', MyTournaments, {}, '/championships/v1/membership'],
  ['the page of a game', GameScreen, {id: 'g'}, '/championships/v1/membership'],
  ['the hubs', HubsScreen, {}, '/hubs/v1/user'],
  ['a mission', MissionScreen, {id: 'm'}, '/campaign'],
  ['the teams', TeamsScreen, {}, '/team'],
  ['the teams for a tournament', SelectTeam, {game: 'g', championshipId: 'c'}, '/team'],
])('refetches %s when the screen regains focus', async (_, view, params, path) => {
  const asked: string[] = [];
  // Answers every request of `zelvanApi` with an empty list, so no server is needed. The base URL
  // is recorded too, because `count` looks for the path anywhere in the full address.
  zelvanApi.setAdapter(async config => {
    asked.push(`${config.baseURL}${config.url}`);
    return {data: {payload: []}, status: 200, statusText: '', headers: {}, config};
  });
  // Waits 20 ms of real time inside `act`, so that answers and the renders they cause are done
  // before the next count.
  const settle = () => act(() => new Promise(resolve => setTimeout(resolve, 20)));
  const count = () => asked.filter(url => url.includes(path)).length;
  const navigation = createNavigationContainerRef<{List: object; Page: undefined}>();
  renderInApp(
    <NavigationIndependentTree>
      <NavigationContainer ref={navigation}>
        <Stack.Navigator>
          <Stack.Screen name="List" component={view as ComponentType} initialParams={params} />
          <Stack.Screen name="Page" component={View} />
        </Stack.Navigator>
      </NavigationContainer>
    </NavigationIndependentTree>,
    {state: {session: {guid: 'me'}} as unknown as Partial<RootState>},
  );
  await settle();
  const before = count();
  // Without a first request, the last check would compare 0 with 0 and pass for a screen that
  // loads nothing.
  expect(before).toBeGreaterThan(0);
  act(() => navigation.navigate('Page'));
  await settle();
  // Leaving the screen must not cause a request, or the next count couldn't be put down to the
  // return.
  expect(count()).toBe(before);
  act(() => navigation.goBack());
  await settle();
  // The return must repeat exactly the requests of the first opening: 1 becomes 2, and 2 become 4.
  expect(count()).toBe(before * 2);
});
