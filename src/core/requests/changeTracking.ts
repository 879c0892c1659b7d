import {getOwn, setOwn} from '#/core/records';

/**
 * Detects outdated responses in a slice whose records have no version. If a record has changed
 * since its request started, storing the response would undo the change.
 */
export interface ChangeTracking {
  changeTracking: {
    /** The total number of changes. */
    changeCount: number;
    /** The value of `changeCount` at the start of each request, by request id. */
    atRequestStart: Record<string, number>;
    /** The value of `changeCount` after the last change of each record, by the record's key. */
    atLastChange: Record<string, number>;
  };
}

export type RequestAction = {meta: {request: {id: string}}};

export const createChangeTracking = (): ChangeTracking => ({
  changeTracking: {changeCount: 0, atRequestStart: {}, atLastChange: {}},
});

/** Stores `changeCount` when a request starts, so that `isResponseOutdated` finds later changes. */
export function trackRequestStart({changeTracking}: ChangeTracking, {meta}: RequestAction): void {
  setOwn(changeTracking.atRequestStart, meta.request.id, changeTracking.changeCount);
}

export function trackChange({changeTracking}: ChangeTracking, key: string | undefined): void {
  setOwn(changeTracking.atLastChange, key, ++changeTracking.changeCount);
}

export function isResponseOutdated(
  {changeTracking}: ChangeTracking,
  {meta}: RequestAction,
  key: string | undefined,
): boolean {
  return (
    (getOwn(changeTracking.atLastChange, key) ?? 0) >
    (getOwn(changeTracking.atRequestStart, meta.request.id) ?? Infinity)
  );
}
