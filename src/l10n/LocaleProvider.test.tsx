/*
 * Runs `LocaleProvider` with a fake device, a minimal store and a recorded restart, to check when
 * the language, the dates and the layout direction change. Each `startApp` call stands for one
 * launch of the app. The stored direction survives between launches within a test, so a test can
 * play through a restart. The order of the entries in `steps` shows whether data was saved before
 * the restart.
 */
import {configureStore} from '@reduxjs/toolkit';
import {act, render, screen} from '@testing-library/react-native';
import {getLocales} from 'expo-localization';
import {DateTime, Settings} from 'luxon';
import type {ReactNode} from 'react';
import {FormattedMessage, useIntl} from 'react-intl';
import {Text} from 'react-native';
import {Provider} from 'react-redux';
import {removeRefreshToken} from '#/auth/refreshToken';
import {setIsAppInitialized} from '#/core/device/init';
import logger from '#/core/log/logger';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {layoutDirection} from '#/platform/layoutDirection';
import {secureStorage} from '#/platform/secureStorage';
import {IntlProviderService} from './intlProviderService';
import {LocaleProvider} from './LocaleProvider';
import {sharedMessages} from './sharedMessages';

jest.mock('expo-localization', () => ({getLocales: jest.fn()}));
jest.mock('../../catalogs/ar.json', () => ({'packages.intl.close': 'إغلاق'}));
// Two of these translations are unusable: one is empty, and the plural lacks the required `other`
// branch.
jest.mock('../../catalogs/de.json', () => ({
  'packages.intl.cancel': '',
  'packages.intl.close': 'Schließen',
  'packages.intl.xFollowers': '{amount, plural, eine {# Person}}',
}));

interface Phone {
  language: string;
  isMirrored: boolean;
}

const initializing = {appInitialized: false};

/** Starts the app and records in `steps` when data is saved and the layout direction changes. */
function startApp({language, isMirrored}: Phone, children?: ReactNode) {
  jest.mocked(getLocales).mockReturnValue([{languageTag: language}] as never);
  Object.assign(layoutDirection, {isRightToLeft: isMirrored});
  // Luxon keeps this setting globally. It must be empty as in a fresh launch, because
  // `setInitialLocale` does nothing if a locale is already set.
  Settings.defaultLocale = null as never;
  const steps: string[] = [];
  // Only records the call. The layout flag keeps the value from `phone` until the next `startApp`.
  jest.spyOn(layoutDirection, 'restartWith').mockImplementation(async isRightToLeft => {
    steps.push(isRightToLeft ? 'mirrored' : 'plain');
  });
  const store = configureStore({
    reducer: {
      init: () => initializing,
      // A payload replaces the whole session, and actions without one keep it.
      session: (session = null, action) => action.payload ?? session,
    },
  });
  const {unmount} = render(
    <Provider store={store}>
      <LocaleProvider flushPendingWrites={async () => steps.push('written')}>
        {children}
      </LocaleProvider>
    </Provider>,
  );
  // Undefined leaves a session without a language, so the device's language decides. The async
  // `act` lets the effects and the pending promises finish before the steps are checked.
  const setLanguage = (language?: string) =>
    act(async () => {
      store.dispatch({type: 'session', payload: {settings: {language}}});
    });
  return {store, steps, setLanguage, unmount};
}

// A direction stored by an earlier test would suppress the restart that the next test expects.
beforeEach(() => keyValueStorage.remove('layoutDirection'));

test.each<[string, Phone, string, string[]]>([
  ['Arabic on an English device', {language: 'en', isMirrored: false}, 'ar', ['mirrored']],
  ['Arabic on an Arabic device', {language: 'ar', isMirrored: false}, 'ar', ['mirrored']],
  ['English on an Arabic device', {language: 'ar', isMirrored: true}, 'en', ['plain']],
  ['German on an English device', {language: 'en', isMirrored: false}, 'de', []],
])('%s changes the layout direction at most once', async (_, phone, account, directions) => {
  const first = startApp(phone);
  await act(async () => undefined);
  // The account hasn't loaded yet, so even an Arabic device with a plain layout must not restart
  // here.
  expect(first.steps).toEqual([]);
  await first.setLanguage(account);
  // Saving must come before each restart, so `['mirrored']` becomes `['written', 'mirrored']`, and
  // an empty list stays empty.
  expect(first.steps).toEqual(directions.flatMap(direction => ['written', direction]));
  first.unmount();

  // The launch after the restart, now with the layout that the account's language needs.
  const second = startApp({...phone, isMirrored: account === 'ar'});
  await second.setLanguage(account);
  expect(second.steps).toEqual([]);

  // After signing out, the app uses the language of the device.
  await second.setLanguage(undefined);
  // Only the direction counts. For German on an English device both sides are false, so they match
  // and no restart follows. For Arabic on an English device they differ, and the layout returns to
  // plain.
  const matchesDevice = (account === 'ar') === (phone.language === 'ar');
  expect(second.steps).toEqual(
    matchesDevice ? [] : ['written', phone.language === 'ar' ? 'mirrored' : 'plain'],
  );
});

test('the login page has the device’s layout direction after an Arabic session has expired', async () => {
  // The language is English from the start, so only its becoming settled can trigger the restart.
  const {store, steps} = startApp({language: 'en', isMirrored: true});
  await act(async () => void store.dispatch(setIsAppInitialized(true)));
  expect(steps).toEqual(['written', 'plain']);
});

test('finishes signing out before the app restarts for a new layout direction', async () => {
  const {steps, setLanguage} = startApp({language: 'en', isMirrored: true});
  await setLanguage('ar');
  let finishRemoving = () => {};
  jest.spyOn(secureStorage, 'remove').mockImplementation(
    () =>
      new Promise(resolve => {
        finishRemoving = resolve;
      }),
  );
  // Not awaited here, because the mocked removal stays pending until `finishRemoving` is called.
  const removed = removeRefreshToken();
  await setLanguage(undefined);
  // Both waits start together, so the flush is already recorded while the token removal still
  // holds back the restart.
  expect(steps).toEqual(['written']);
  await act(async () => {
    finishRemoving();
    await removed;
  });
  expect(steps).toEqual(['written', 'plain']);
});

test('restarts only once if the device ignores the layout direction', async () => {
  const phone = {language: 'en', isMirrored: false};
  const directions = [];
  for (let start = 0; start < 3; start++) {
    // Each launch reports a plain layout again, as if the restart had no effect. The first one
    // stores the direction, and the later ones find it and stop. They still flush first, so only
    // the "mirrored" steps are counted.
    const app = startApp(phone);
    await app.setLanguage('ar');
    directions.push(...app.steps.filter(step => step === 'mirrored'));
    app.unmount();
  }
  expect(directions).toEqual(['mirrored']);
});

/**
 * Reads Luxon's global locale during rendering and doesn't subscribe to it.
 */
const Month = () => DateTime.utc(2024, 5, 1).toFormat('MMMM');

function NewMonth() {
  const {locale} = useIntl();
  // The key mounts a new `Month` when the locale of the texts changes. If the dates changed later
  // than the texts, it would still show "May".
  return <Month key={locale} />;
}

test('changes texts and dates together, and keeps texts without a valid translation in English', async () => {
  const log = jest.spyOn(logger, 'error').mockImplementation(() => undefined);
  const {setLanguage} = startApp(
    {language: 'en', isMirrored: false},
    <Text testID="all">
      <FormattedMessage {...sharedMessages.close} />,{' '}
      <FormattedMessage {...sharedMessages.cancel} />,{' '}
      <FormattedMessage {...sharedMessages.xFollowers} values={{amount: 1}} />,{' '}
      <FormattedMessage {...sharedMessages.xFollowers} values={{amount: 1}} />, <NewMonth />
    </Text>,
  );
  expect(screen.getByTestId('all')).toHaveTextContent('Close, Cancel, 1 follower, 1 follower, May');
  await setLanguage('de');
  expect(screen.getByTestId('all')).toHaveTextContent(
    'Schließen, Cancel, 1 follower, 1 follower, Mai',
  );
  // The broken plural is rendered twice, yet only one error is logged in total.
  expect(log).toHaveBeenCalledTimes(1);
  // `IntlProviderService` is separate from the provider's texts and stays in English.
  expect(IntlProviderService.getIntl().formatMessage(sharedMessages.close)).toBe('Close');
});
