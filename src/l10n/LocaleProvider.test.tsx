import {configureStore} from '@reduxjs/toolkit';
import {render, screen} from '@testing-library/react-native';
import {FormattedMessage} from 'react-intl';
import {Provider} from 'react-redux';
import {LocaleProvider} from './LocaleProvider';
import {sharedMessages} from './sharedMessages';

test('views get the texts of the English catalog', () => {
  const store = configureStore({reducer: {session: () => null}});
  render(
    <Provider store={store}>
      <LocaleProvider finishWriting={async () => undefined}>
        <FormattedMessage {...sharedMessages.xFollowers} values={{amount: 2}} />
      </LocaleProvider>
    </Provider>,
  );
  expect(screen.getByText('2 followers')).toBeOnTheScreen();
});
