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

/** What a view is told of a request: of a read that nobody has asked for, only its answer. */
const getRecordForViews = (record?: RequestRecord): RequestRecord | undefined =>
  record?.shownToViews ? {...record, ...record.shownToViews} : record;

const FIELDS_FOR_VIEWS = ['status', 'error', 'result', 'pagination', 'failureCount'] as const;

const isSameForViews = (a?: RequestRecord, b?: RequestRecord): boolean =>
  a === b || Boolean(a && b && FIELDS_FOR_VIEWS.every(key => a[key] === b[key]));

/**
 * Selectors build new lists at every call. This keeps the last answer while nothing in it has
 * changed, so that a view is drawn again only for a change of its own records.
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

/** The records of some requests of one command, and what they returned. */
export function useDomainData<A, R, D>(
  thunk: RequestThunk<A, R>,
  select: DataSelector<D>,
  requestIds: readonly string[],
): RequestData<D>[] {
  const [selectData] = useState(() => createStableDataSelector(thunk, select));
  return useAppSelector(state => selectData(state, requestIds));
}
