import {combineReducers} from '@reduxjs/toolkit';
import {emailVerification} from '#/auth/account/emailVerification';
import {session} from '#/auth/session/slice';
import {auth, tokens} from '#/auth/tokens/slice';
import {internetConnection} from '#/core/device/connectivity';
import {deviceInfo, init} from '#/core/device/init';
import {alerts} from '#/core/feedback/alerts';
import {modals} from '#/core/feedback/modals';
import {toasts} from '#/core/feedback/toasts';
import {featureFlagsNext} from '#/core/flags/slice';
import {allRequestsReducer} from '#/core/legacyRequests/createApiModule';
import {cacheComponents} from '#/core/memory/cacheComponents';
import {currentGame} from '#/core/memory/currentGame';
import {dominantColor} from '#/core/memory/dominantColor';
import {manualResults} from '#/core/memory/manualResults';
import {recentSearch} from '#/core/memory/recentSearch';
import {searchFilter} from '#/core/memory/searchFilter';
import {time} from '#/core/time/serverTime';
import {locale} from '#/l10n/locale';
import {navigation} from '#/shell/navigation/slice';

/** Every slice of the app's state, under the name by which its requests find it. */
export const rootReducer = combineReducers({
  alerts,
  auth,
  cacheComponents,
  currentGame,
  deviceInfo,
  dominantColor,
  emailVerification,
  featureFlagsNext,
  init,
  internetConnection,
  locale,
  manualResults,
  modals,
  navigation,
  recentSearch,
  requests: allRequestsReducer,
  searchFilter,
  session,
  time,
  toasts,
  tokens,
});

export type RootState = ReturnType<typeof rootReducer>;

/** These outlive the process. */
export const PERSISTED_SLICES: readonly (keyof RootState)[] = [
  'cacheComponents',
  'currentGame',
  'dominantColor',
  'recentSearch',
];
