import isEqual from 'fast-deep-equal';
import {useState} from 'react';
import {shallowEqual} from 'react-redux';
import {useAppSelector} from '#/core/store/hooks';
import type {DataSelector} from './selectors';
import type {DomainState, RequestRecord, RequestThunk} from './types';

export interface RequestData<D> {
  record?: RequestRecord;
  data?: D;
}

/** Hides the loading state and failures of background requests from components. */
const getRecordForViews = (record?: RequestRecord): RequestRecord | undefined =>
  record?.shownToViews ? {...record, ...record.shownToViews} : record;

const FIELDS_FOR_VIEWS = ['status', 'error', 'result', 'pagination', 'failureCount'] as const;

const isSameForViews = (a?: RequestRecord, b?: RequestRecord): boolean =>
  a === b || Boolean(a && b && FIELDS_FOR_VIEWS.every(key => a[key] === b[key]));

/**
 * Creates a selector that returns its previous result if the data hasn't changed. Other selectors
 * build new lists at each call, so the component would rerender after every action.
 */
function createStableDataSelector<A, R, D>(thunk: RequestThunk<A, R>, select: DataSelector<D>) {
  let slice: DomainState | undefined;
  let ids: readonly string[] = [];
  let cached: RequestData<D>[] = [];
  return (state: unknown, requestIds: readonly string[]): RequestData<D>[] => {
    const nextSlice = thunk.selectDomain(state);
    if (nextSlice === slice && shallowEqual(ids, requestIds)) return cached;
    const next = requestIds.map((id, i) => {
      const record = getRecordForViews(nextSlice.requests?.[id]);
      const data = select(nextSlice, record);
      const previous = cached[i];
      const isSameData = previous !== undefined && isEqual(previous.data, data);
      if (isSameData && isSameForViews(previous.record, record)) return previous;
      return {record, data: isSameData ? previous.data : data};
    });
    slice = nextSlice;
    ids = requestIds;
    if (!shallowEqual(cached, next)) cached = next;
    return cached;
  };
}

/** Returns the records and the data of several requests of one thunk. */
export function useDomainData<A, R, D>(
  thunk: RequestThunk<A, R>,
  select: DataSelector<D>,
  requestIds: readonly string[],
): RequestData<D>[] {
  const [selectData] = useState(() => createStableDataSelector(thunk, select));
  return useAppSelector(state => selectData(state, requestIds));
}
