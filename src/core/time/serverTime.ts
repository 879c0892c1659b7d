import type {RootState} from '#/app/rootReducer';
import {createDomain, createSingletonState} from '#/core/requests/createDomain';
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import zelvanApi from '#/core/rest/zelvanApi';
import {clientTimeNow} from './clock';
import {type ServerTime, snapToNow, toMilliseconds} from './serverOffset';

interface ServerClock {
  /** The server's clock minus the device's, in ms; unknown before the first answer. */
  serverTimeOffset?: number;
  /** The offset was measured, and isn't only the best guess after a refusal. */
  isMeasured?: boolean;
}

const timeEndpoint = zelvanApi.createEndpoint('/time');

export const getTime = createRequest(
  'time',
  'getTime',
  extractPayload<void, {unix_time?: number} | undefined>(() => timeEndpoint.get('')),
);

/** How far the server's clock is ahead. The server decides every deadline, so its clock counts. */
export const time = createDomain('time', createSingletonState<ServerClock>({})).addRequest(
  getTime,
  {
    success(state, {payload, meta}) {
      const seconds = payload?.unix_time;
      const now = clientTimeNow();
      // The server has looked at its clock somewhere on the way, which may have been long.
      const sent = Math.min(state.requests[meta.request.id]?.lastRequested ?? now, now);
      state.entity = seconds
        ? {serverTimeOffset: seconds * 1000 - Math.round((sent + now) / 2), isMeasured: true}
        : {serverTimeOffset: 0};
    },
    failure(state) {
      // What was known before is still the best guess.
      state.entity.serverTimeOffset ??= 0;
    },
  },
);

export const selectServerTimeNow = (state: RootState): number =>
  clientTimeNow() + (state.time.entity.serverTimeOffset ?? 0);

/** Until then the device's clock may be wrong by years. */
export const selectIsServerTimeKnown = (state: RootState): boolean =>
  state.time.entity.isMeasured === true;

/** Moves an exact time to the device's clock; nothing before the two clocks have been compared. */
export function selectDeviceTime(state: RootState, serverMs: number): number | undefined {
  const {serverTimeOffset} = state.time.entity;
  return serverTimeOffset === undefined ? undefined : serverMs - serverTimeOffset;
}

/** Whole seconds from the server's now to a time, or to the device's now. */
export function selectServerTimeDiff(state: RootState, unixSeconds?: number): number | undefined {
  const serverNow = selectServerTimeNow(state);
  if (!serverNow) return undefined;
  const time = unixSeconds === undefined ? clientTimeNow() : unixSeconds * 1000;
  return Math.round((time - serverNow) / 1000);
}

/** Moves a time from the server's clock to the device's. */
export function selectAddServerOffset(state: RootState, time: ServerTime): number {
  const ms = toMilliseconds(time);
  const seconds = selectServerTimeDiff(state);
  return ms && seconds ? snapToNow(ms + seconds * 1000) : ms;
}
