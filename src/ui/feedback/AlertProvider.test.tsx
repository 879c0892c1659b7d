/*
 * Renders `AlertProvider` with a real store and a mocked native alert, and follows the queue from
 * the first alert to the press that empties it.
 */
import {combineReducers, configureStore} from '@reduxjs/toolkit';
import {act} from '@testing-library/react-native';
import {Alert} from 'react-native';
import {Provider} from 'react-redux';
import {addAlert, alerts} from '#/core/feedback/alerts';
import {render} from '#/ui/testing/render';
import {AlertProvider} from './AlertProvider';

test('only shows the latest alert and removes all alerts when it is closed', () => {
  const show = jest.spyOn(Alert, 'alert').mockImplementation();
  const store = configureStore({reducer: combineReducers({alerts})});
  // Both alerts are queued before the first render, so the provider must skip the older one right
  // away.
  store.dispatch(addAlert('close', 'joined'));
  store.dispatch(addAlert('joined', 'close'));
  render(
    <Provider store={store}>
      <AlertProvider />
    </Provider>,
  );
  // This alert is now the latest, but its title is no key of a shared message. The provider shows
  // nothing for it, so the count below stays at 1.
  act(() => void store.dispatch(addAlert('notAKey', 'close')));

  expect(show).toHaveBeenCalledTimes(1);
  const [title, text, buttons, options] = show.mock.calls[0] ?? [];
  expect([title, text]).toEqual(['Joined', 'Close']);
  expect([buttons?.[0]?.text, options]).toEqual(['Ok', {cancelable: false}]);
  act(() => buttons?.[0]?.onPress?.());
  expect(store.getState().alerts.entities).toEqual({});
});
