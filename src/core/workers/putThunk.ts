import type {Action} from '@reduxjs/toolkit';
import {put} from 'redux-saga/effects';
import type {ChatThunk} from '#/chat/state/services';
import type {AppThunk} from '#/core/requests/types';

/** Dispatches a deferred command from a worker, which goes on without waiting for its outcome. */
export const putThunk = (thunk: AppThunk<unknown> | ChatThunk<unknown>) =>
  put(thunk as unknown as Action);
