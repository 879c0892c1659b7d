import {configureStore} from '@reduxjs/toolkit';
import {render, screen} from '@testing-library/react-native';
import {FormattedMessage} from 'react-intl';
import {Text} from 'react-native';
import {Provider} from 'react-redux';
import {LocaleProvider} from './LocaleProvider';
import {sharedMessages} from './sharedMessages';

test('x', () => {
  const store = configureStore({reducer: {session: (s = null) => s}});
  render(
    <Provider store={store}>
      <LocaleProvider finishWriting={async () => {}}>
        <Text>
          <FormattedMessage {...sharedMessages.xFollowers} values={{amount: 2}} />
        </Text>
      </LocaleProvider>
    </Provider>,
  );
  screen.debug();
});
