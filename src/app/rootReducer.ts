import {combineReducers} from '@reduxjs/toolkit';
import {emailVerification} from '#/auth/account/emailVerification';
import {session} from '#/auth/session/slice';
import {auth, tokens} from '#/auth/tokens/slice';
import {internetConnection} from '#/core/device/connectivity';
import {deviceInfo, init} from '#/core/device/init';
import {allRequestsReducer} from '#/core/legacyRequests/createApiModule';
import {locale} from '#/l10n/locale';
import {navigation} from '#/shell/navigation/slice';

/** Every slice of the app's state, under the name by which its requests find it. */
export const rootReducer = combineReducers({
  auth,
  deviceInfo,
  emailVerification,
  init,
  internetConnection,
  locale,
  navigation,
  requests: allRequestsReducer,
  session,
  tokens,
});

export type RootState = ReturnType<typeof rootReducer>;

/** These outlive the process. */
export const PERSISTED_SLICES: readonly (keyof RootState)[] = [];
