/*
 * Checks the texts that a user sees when joining a championship is refused and the requirements
 * shown beforehand. The first table passes sample errors to `getError` and renders the
 * description, because it can be any React node. The second builds a store state by hand and
 * renders a component that calls both requirement hooks for the same championship.
 */
import {configureStore} from '@reduxjs/toolkit';
import {screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {Provider} from 'react-redux';
import {IntlProviderService} from '#/l10n/intlProviderService';
import {render} from '#/ui/testing/render';
import {useBaseRequirements, usePreJoinErrors} from './hooks';
import {getError} from './joinErrors';

const two = [{nickname: 'Ann'}, {nickname: 'Bo'}];

// The rows cover the fallbacks too. Without parameters, comp_br39 keeps its own title but shows
// the server's message. With neither parameters nor a message, champ_f12 keeps its title above the
// generic text, while champ_f17, which has no title, gets the generic one.
test.each([
  [{code: 'champ_f17', data: two}, '', /connected: Ann,Bo\./],
  [{code: 'champ_f1', data: two}, 'Verify account', /^Ann, Bo must verify/],
  [{code: 'champ_f1', data: two.slice(1)}, 'Verify account', /^User Bo is/],
  [
    {code: 'comp_br39', parameters: ['', '', 'EU', 'Bo']},
    'Player with wrong game region',
    /^Bo must .* EU to/,
  ],
  [{code: 'comp_br39', message: 'Wrong region'}, 'Player with wrong game region', /^Wrong region$/],
  [{code: 'champ_f12', parameters: ['Bo']}, 'Email domain not allowed', /: Bo\.$/],
  [{code: 'champ_f12'}, 'Email domain not allowed', /^Unknown error/],
  [{code: 'champ_f17', data: [{}]}, 'Whoops!', /^Unknown error/],
  [{code: 'comp_br42', message: 'Too late'}, '', /^Too late$/],
  [{code: 'other'}, 'Whoops!', /^Unknown error/],
])('describes the error %j', (refusal, title, text) => {
  const error = getError(refusal, IntlProviderService.getIntl());
  expect(error).toMatchObject({title, code: refusal.code});
  render(<Text>{error.description}</Text>);
  expect(screen.getByText(text)).toBeTruthy();
});

test.each([
  [[], '2 before', /in EU region.*level 5 to 10\.$/],
  [['me'], '0 before', /level 5 to 10.*within France\..*team Owls/],
])('shows the unmet requirements for the roster %j', (roster, before, after) => {
  // The user's region NA and level 3 miss the required EU and 5. No maximum level is set, yet the
  // text must say "5 to 10". The entry '??' names no country, so the text must end with France.
  const joinChecks = {checkRegion: true, minSkillLevel: 5, whitelistGeoCountries: ['FR', '??']};
  const requirements = [{type: 'PARTICIPANT_MEMBER'}, {type: 'COUNTRIES_ALLOWED', status: 'UNMET'}];
  const state = {
    session: {guid: 'me', games: {cs2: {region: 'NA', skill_level: 3}}},
    championship: {entities: {cup: {game: 'cs2', region: 'EU', joinChecks}}},
    championshipSubscriptions: {
      entities: {s: {championship: {id: 'cup'}, roster, team: {name: 'Owls'}}},
    },
    championshipRegistration: {
      entities: {r: {competition: {id: 'cup'}, players: [{id: 'me', requirements}]}},
    },
  };
  function Errors() {
    const {errors} = useBaseRequirements({championshipId: 'cup'});
    return (
      <>
        <Text>{usePreJoinErrors('cup').errors.length} before</Text>
        <Text>{errors.map(({message}) => message).join(' ')}</Text>
      </>
    );
  }
  // The reducer returns the same state for every action, so nothing that the hooks dispatch can
  // change the result.
  render(
    <Provider store={configureStore({reducer: () => state})}>
      <Errors />
    </Provider>,
  );
  expect(screen.getByText(before)).toBeTruthy();
  expect(screen.getByText(after)).toBeTruthy();
});
