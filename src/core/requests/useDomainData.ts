import isEqual from 'fast-deep-equal';
import {useState} from 'react';
import {shallowEqual} from 'react-redux';
import {useAppSelector} from '#/core/store/hooks';
import type {DataSelector} from './selectors';
import type {DomainState, RequestCommand, RequestRecord} from './types';

export interface RequestData<D> {
  record?: RequestRecord;
  data?: D;
}

/** What a view is told of a request: of a read that nobody has asked for, only its answer. */
const tell = (record?: RequestRecord): RequestRecord | undefined =>
  record?.shown ? {...record, ...record.shown} : record;

const TOLD = ['status', 'error', 'result', 'pagination', 'failures'] as const;

const isToldAlike = (one?: RequestRecord, other?: RequestRecord): boolean =>
  one === other || Boolean(one && other && TOLD.every(key => one[key] === other[key]));

/**
 * Selectors build new lists at every call. This keeps the last answer while nothing in it has
 * changed, so that a view is drawn again only for a change of its own records.
 */
function makeKeepingSelector<A, R, D>(command: RequestCommand<A, R>, select: DataSelector<D>) {
  let slice: DomainState | undefined;
  let ids: readonly string[] = [];
  let kept: RequestData<D>[] = [];
  return (state: unknown, requestIds: readonly string[]): RequestData<D>[] => {
    const nextSlice = command.selectDomain(state);
    if (nextSlice === slice && shallowEqual(ids, requestIds)) return kept;
    const next = requestIds.map((id, i) => {
      const record = tell(nextSlice.requests?.[id]);
      const data = select(nextSlice, record);
      const last = kept[i];
      const isSameData = last !== undefined && isEqual(last.data, data);
      if (isSameData && isToldAlike(last.record, record)) return last;
      return {record, data: isSameData ? last.data : data};
    });
    slice = nextSlice;
    ids = requestIds;
    if (!shallowEqual(kept, next)) kept = next;
    return kept;
  };
}

/** The records of some requests of one command, and what they returned. */
export function useDomainData<A, R, D>(
  command: RequestCommand<A, R>,
  select: DataSelector<D>,
  requestIds: readonly string[],
): RequestData<D>[] {
  const [selectData] = useState(() => makeKeepingSelector(command, select));
  return useAppSelector(state => selectData(state, requestIds));
}
