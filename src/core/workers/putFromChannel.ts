import type {UnknownAction} from '@reduxjs/toolkit';
import type {EventChannel} from 'redux-saga';
import {put, take} from 'redux-saga/effects';

/** Dispatches the actions that a source of events emits; lets go of the source when it is ended. */
export function* putFromChannel(channel: EventChannel<UnknownAction>): Generator {
  try {
    while (true) yield put((yield take(channel)) as UnknownAction);
  } finally {
    channel.close();
  }
}
