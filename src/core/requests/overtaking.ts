import {getOwn, setOwn} from '#/core/records';

/**
 * Part of a slice whose records carry no version: it tells an answer that was on its way while its
 * record changed. Stored, such an answer would undo the change.
 */
export interface Overtaking {
  order: {
    /** How many changes there have been. */
    changes: number;
    /** That count when each request began, and when each key last changed. */
    ofRequest: Record<string, number>;
    ofKey: Record<string, number>;
  };
}

export type OfRequest = {meta: {request: {id: string}}};

export const noOvertaking = (): Overtaking => ({order: {changes: 0, ofRequest: {}, ofKey: {}}});

/** The `request` case of whatever may be overtaken. */
export function noteAsked({order}: Overtaking, {meta}: OfRequest): void {
  setOwn(order.ofRequest, meta.request.id, order.changes);
}

export function noteChanged({order}: Overtaking, key: string | undefined): void {
  setOwn(order.ofKey, key, ++order.changes);
}

export function isOvertaken(
  {order}: Overtaking,
  {meta}: OfRequest,
  key: string | undefined,
): boolean {
  return (getOwn(order.ofKey, key) ?? 0) > (getOwn(order.ofRequest, meta.request.id) ?? Infinity);
}
