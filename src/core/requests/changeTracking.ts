import {getOwn, setOwn} from '#/core/records';

/**
 * Part of a slice whose records carry no version: it tells an answer that was on its way while its
 * record changed. Stored, such an answer would undo the change.
 */
export interface ChangeTracking {
  changeTracking: {
    /** How many changes there have been. */
    changeCount: number;
    /** That count when each request began, and when each key last changed. */
    atRequestStart: Record<string, number>;
    atLastChange: Record<string, number>;
  };
}

export type RequestAction = {meta: {request: {id: string}}};

export const createChangeTracking = (): ChangeTracking => ({
  changeTracking: {changeCount: 0, atRequestStart: {}, atLastChange: {}},
});

/** The `request` case of whatever may be overtaken. */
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
