import type {RootState} from '#/app/rootReducer';
import {createDomain, createSingletonState} from '#/core/requests/createDomain';
import {createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import zelvanApi from '#/core/rest/zelvanApi';
import {clientTimeNow} from './clock';
import {type ServerTime, snapToNow, toMilliseconds} from './serverOffset';

interface ServerClock {
  /** The server's clock minus the device's, in ms. Undefined until the first request has ended. */
  serverTimeOffset?: number;
  /**
   * Whether the offset was measured. If not, the offset is 0, because the server's time is unknown.
   */
  isMeasured?: boolean;
}

const timeEndpoint = zelvanApi.createEndpoint('/time');

export const getTime = createRequest(
  'time',
  'getTime',
  extractPayload<void, {unix_time?: number} | undefined>(() => timeEndpoint.get('')),
);

/**
 * The difference between the server's and the device's clock. The server enforces all deadlines, so
 * the app must use the server's time for them.
 */
export const time = createDomain('time', createSingletonState<ServerClock>({})).addRequest(
  getTime,
  {
    success(state, {payload, meta}) {
      const seconds = payload?.unix_time;
      const now = clientTimeNow();
      // The server read its clock at some point between the request and its response. Assume the
      // middle, because that keeps the error small even if the response was slow.
      const sent = Math.min(state.requests[meta.request.id]?.lastRequested ?? now, now);
      state.entity = seconds
        ? {serverTimeOffset: seconds * 1000 - Math.round((sent + now) / 2), isMeasured: true}
        : {serverTimeOffset: 0};
    },
    failure(state) {
      // Keep the previous offset. Without one, assume that the device's clock is right.
      state.entity.serverTimeOffset ??= 0;
    },
  },
);

export const selectServerTimeNow = (state: RootState): number =>
  clientTimeNow() + (state.time.entity.serverTimeOffset ?? 0);

/**
 * Whether `selectServerTimeNow` is reliable. Otherwise it only returns the time of the device,
 * whose clock can be wrong.
 */
export const selectIsServerTimeKnown = (state: RootState): boolean =>
  state.time.entity.isMeasured === true;

/** Converts a server's time to the device's clock. Returns undefined until the offset is known. */
export function selectDeviceTime(state: RootState, serverMs: number): number | undefined {
  const {serverTimeOffset} = state.time.entity;
  return serverTimeOffset === undefined ? undefined : serverMs - serverTimeOffset;
}

/**
 * Returns the seconds from the server's current time to the given time. Without a given time,
 * returns how far the device's clock is ahead of the server's.
 */
export function selectServerTimeDiff(state: RootState, unixSeconds?: number): number | undefined {
  const serverNow = selectServerTimeNow(state);
  if (!serverNow) return undefined;
  const time = unixSeconds === undefined ? clientTimeNow() : unixSeconds * 1000;
  return Math.round((time - serverNow) / 1000);
}

/**
 * Like `selectDeviceTime`, but also accepts dates and strings. Returns the time unchanged until the
 * offset is known.
 */
export function selectAddServerOffset(state: RootState, time: ServerTime): number {
  const ms = toMilliseconds(time);
  const seconds = selectServerTimeDiff(state);
  return ms && seconds ? snapToNow(ms + seconds * 1000) : ms;
}
