/*
 * Checks that rows rendered together wait for the initial vCard load and then share a single
 * request.
 */
import {act, waitFor} from '@testing-library/react-native';
import {View} from 'react-native';
import * as api from '#/chat/state/vCards/api';
import {VCARDS_FETCHED} from '#/core/device/init';
import {getPlayerId} from '#sandbox/world/story';
import {renderInApp} from '../../../../tests/renderInApp';
import {FriendListItem} from './FriendListItem';

jest.mock('#/chat/state/vCards/api');

test("requests all missing vCards at once after the friends' vCards have loaded", async () => {
  const ids = [getPlayerId('Jun'), getPlayerId('Wren')];
  // Wren is left out of the response, so one of the two requested ids stays without a vCard.
  jest.mocked(api.getVCards).mockResolvedValue({data: {[getPlayerId('Jun')]: {n: 'Jun'}}} as never);
  const {store, findByText} = renderInApp(
    <View>
      {ids.map(id => (
        <FriendListItem key={id} id={id} />
      ))}
    </View>,
  );
  expect(api.getVCards).not.toHaveBeenCalled();
  act(() => void store.dispatch({type: VCARDS_FETCHED, payload: true}));
  await findByText('Jun');
  // The nesting means one call with one argument, the array of both ids.
  await waitFor(() => expect(jest.mocked(api.getVCards).mock.calls).toEqual([[ids]]));
  expect(api.getVCard).not.toHaveBeenCalled();
});
