/*
 * Renders the game screen against a stubbed REST adapter and checks which tournament requests go
 * out before and after the account arrives.
 */
import {act} from '@testing-library/react-native';
import {setAccount} from '#/auth/session/actions';
import zelvanApi from '#/core/rest/zelvanApi';
import {renderInApp} from '../../../tests/renderInApp';
import {GameScreen} from './GameScreen';

test('waits for the account, then requests the tournaments of the player’s region once', async () => {
  const asked: string[] = [];
  // The payload is empty for each request, which makes the page go on to its fallback request.
  zelvanApi.setAdapter(async config => {
    if (/search|featured/.test(`${config.baseURL}${config.url}`))
      asked.push(JSON.stringify(config.params));
    return {data: {payload: []}, status: 200, statusText: '', headers: {}, config};
  });
  const settle = () => act(() => new Promise(resolve => setTimeout(resolve, 20)));
  const {store} = renderInApp(<GameScreen route={{params: {id: 'g'}}} />);
  await settle();
  expect(asked).toEqual([]);
  const geolocation = {country_code: 'fi'};
  const games = {g: {region: 'EU', skill_level: 3}};
  act(() => void store.dispatch(setAccount({guid: 'me', geolocation, games} as never)));
  await settle();
  // The parameters were recorded as JSON text, so a substring match is enough to tell whether a
  // request names the region.
  const isForRegion = asked.map(params => params.includes('EU'));
  // If the region has no tournaments, the page requests the featured tournaments of all regions.
  expect(isForRegion).toEqual([true, true, false]);
});
