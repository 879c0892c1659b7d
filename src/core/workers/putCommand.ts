import type {Action} from '@reduxjs/toolkit';
import {put} from 'redux-saga/effects';
import type {ChatCommand} from '#/chat/state/services';
import type {DeferredCommand} from '#/core/requests/types';

/** Dispatches a deferred command from a worker, which goes on without waiting for its outcome. */
export const putCommand = (command: DeferredCommand<unknown> | ChatCommand<unknown>) =>
  put(command as unknown as Action);
