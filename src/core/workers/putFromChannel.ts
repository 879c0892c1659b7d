import type {UnknownAction} from '@reduxjs/toolkit';
import type {EventChannel} from 'redux-saga';
import {put, take} from 'redux-saga/effects';
import {runEffect} from './effects';

/** Dispatches all actions from a channel, and closes the channel when the saga ends. */
export function* putFromChannel(channel: EventChannel<UnknownAction>): Generator {
  try {
    while (true) yield put(yield* runEffect(take(channel)));
  } finally {
    channel.close();
  }
}
