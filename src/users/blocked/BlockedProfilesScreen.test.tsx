/*
 * Renders the screen with a fake REST adapter that serves blocks from a list of names in memory.
 * New blocks go through the store, and the screen has to show them without being rendered again by
 * the test.
 */
import {act, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {blockEntity} from '#/users/data/blocks/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {BlockedProfilesScreen} from './BlockedProfilesScreen';

test('adds profiles that are blocked while the list is open, even during its first load', async () => {
  const names = ['Ann'];
  zelvanApi.setAdapter(async config => {
    const blocks = names.map(name => ({blocked: {id: name, type: 'user', name}, type: 'social'}));
    // A change is answered with the newest block, so `block` must add the name before it
    // dispatches.
    const payload = config.method === 'get' ? blocks : blocks.at(-1);
    return {data: {payload}, status: 200, statusText: '', headers: {}, config};
  });
  const {store} = renderInApp(<BlockedProfilesScreen />, {
    state: {session: {guid: 'me'}} as unknown as Partial<RootState>,
  });
  const block = (name: string) => {
    names.push(name);
    const target = {userId: 'me', entityId: name, entityType: 'user'} as const;
    return store.dispatch(blockEntity({...target, blockType: 'social'}));
  };
  // Doesn't wait for Ann to appear first, so the initial load can still be running.
  await act(() => block('Bob'));
  expect(await screen.findByText('Bob')).toBeOnTheScreen();
  await act(() => block('Cy'));
  expect(await screen.findByText('Cy')).toBeOnTheScreen();
});
