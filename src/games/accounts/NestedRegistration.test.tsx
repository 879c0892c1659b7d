/*
 * Tests linking a parent game through its two child games, with the REST adapter replaced so that
 * the responses come from the test itself. The first test renders the list of children, the others
 * the buttons on the game's page.
 */
import {screen, waitFor} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {GameButtons} from '#/games/page/header/GameButtons';
import {renderInApp} from '../../../tests/renderInApp';
import {NestedRegistration} from './NestedRegistration';

const parent = {id: 'parent', shortName: 'Parent'};
const fields = [{name: 'name', label: {en: 'Name'}}];
const children = ['EU', 'NA'].map(id => ({id, shortName: id, parent: parent.id, fields}));

/** Responds like the real service: a request with a filter returns only that game. */
function startService() {
  zelvanApi.setAdapter(async config => {
    const filter = config.params?.filter;
    const games = [parent, ...children].filter(({id}) => !filter || id === filter);
    return {data: {payload: {games}}, status: 200, statusText: '', headers: {}, config};
  });
}

test("shows a game's children that aren't linked yet", async () => {
  startService();
  const onDone = jest.fn();
  renderInApp(<NestedRegistration gameId={parent.id} onDone={onDone} />, {
    state: {session: {guid: 'me', games: {EU: {}}}} as unknown as Partial<RootState>,
  });
  expect(await screen.findByText('NA', {}, {timeout: 5000})).toBeOnTheScreen();
  // `EU` is already linked in the session. Check this only after `NA` has appeared, because before
  // loading neither row would be there.
  expect(screen.queryByText('EU')).toBeNull();
  expect(onDone).not.toHaveBeenCalled();
});

test.each([
  ['some', ['EU'], true],
  ['all', ['EU', 'NA'], false],
])('with %s children linked (%s), the game can be linked: %s', async (_, linked, isOffered) => {
  startService();
  // The store starts with only one of the two children. In the `some` case that child is already
  // linked, so the game can only be offered once `NA` is known too.
  const accountIntegration = {
    entity: {games: {parent, EU: children[0]}, platforms: {}, tokenExpired: {}},
    requests: {},
  };
  const games = Object.fromEntries(linked.map(id => [id, {}]));
  const {store} = renderInApp(<GameButtons id={parent.id} />, {
    state: {session: {guid: 'me', games}, accountIntegration} as unknown as Partial<RootState>,
  });
  // Wait for `NA` first. In the `all` case no button is expected, which could also be true before
  // loading, so the test might pass too early.
  await waitFor(() =>
    expect(store.getState().accountIntegration.entity.games).toHaveProperty('NA'),
  );
  await waitFor(() => expect(Boolean(screen.queryByText(/Connect/))).toBe(isOffered));
});
