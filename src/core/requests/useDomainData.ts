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
 * Creates a selector that returns its previous result if the data hasn't changed. `select` can
 * build a new list at each call, which would rerender the component after every action.
 */
function createStableDataSelector<A, R, D>(thunk: RequestThunk<A, R>, select: DataSelector<D>) {
  let lastSlice: DomainState | undefined;
  let lastRequestIds: readonly string[] = [];
  let lastResults: RequestData<D>[] = [];
  return (state: unknown, requestIds: readonly string[]): RequestData<D>[] => {
    const slice = thunk.selectDomain(state);
    if (slice === lastSlice && shallowEqual(lastRequestIds, requestIds)) return lastResults;
    const results = requestIds.map((id, i) => {
      const record = getRecordForViews(slice.requests?.[id]);
      const data = select(slice, record);
      const lastResult = lastResults[i];
      const isSameData = lastResult !== undefined && isEqual(lastResult.data, data);
      if (isSameData && isSameForViews(lastResult.record, record)) return lastResult;
      return {record, data: isSameData ? lastResult.data : data};
    });
    lastSlice = slice;
    lastRequestIds = requestIds;
    if (!shallowEqual(lastResults, results)) lastResults = results;
    return lastResults;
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
