/*
 * Lets a component send requests and follow the latest one. `send` dispatches the action and
 * stores its request id, and the selector then reads the record of that id, so a new request
 * replaces the status and error of the previous one.
 */
import {useState} from 'react';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import type {LegacyAction} from './createApiModule';
import {selectRequest} from './selectors';

export const RequestStatus = {
  Unrequested: 'unrequested',
  Requesting: 'requesting',
  Requested: 'requested',
} as const;
export type RequestStatus = (typeof RequestStatus)[keyof typeof RequestStatus];

/**
 * Without a record, `isFetching` is undefined. A failed request counts as requested too, so
 * callers must also look at the error.
 */
function getRequestStatus(isFetching: boolean | undefined): RequestStatus {
  if (isFetching === undefined) return RequestStatus.Unrequested;
  return isFetching ? RequestStatus.Requesting : RequestStatus.Requested;
}

/** Returns a function that sends a request of an API module, and the state of the last request. */
export function useApiModule<A extends unknown[]>(request: (...args: A) => LegacyAction) {
  const [requestId, setRequestId] = useState<number | string>();
  const record = useAppSelector(state => selectRequest(state, requestId));
  const dispatch = useAppDispatch();
  const send = (...args: A) => {
    const action = dispatch(request(...args));
    setRequestId(action.meta.requestId);
    return action;
  };
  return [send, getRequestStatus(record?.isFetching), record?.error, requestId] as const;
}
