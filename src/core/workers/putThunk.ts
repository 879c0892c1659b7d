import type {Action} from '@reduxjs/toolkit';
import {put} from 'redux-saga/effects';
import type {ChatThunk} from '#/chat/state/services';
import type {AppThunk} from '#/core/requests/types';

/** Creates an effect that dispatches a thunk without waiting for its result. */
export const putThunk = (thunk: AppThunk<unknown> | ChatThunk<unknown>) =>
  put(thunk as unknown as Action);
