/*
 * Connects the vote's requests and its realtime event to React components. The reducer saves the
 * match id as the request's result, so the read hook shows the stored vote, including changes from
 * events.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {matchDemocracyUpdated} from './events';
import {getMatchDemocracy, voteMatchDemocracy} from './requests';
import type {MatchDemocracy} from './types';

export const useGetMatchDemocracy = createUseRequestHook(
  getMatchDemocracy,
  createSelectEntityByRequest<MatchDemocracy>(),
);
export const useVoteMatchDemocracy = createUseDispatchableRequestHook(voteMatchDemocracy);
/**
 * The reducer ignores events for a match whose vote was never requested, so this hook needs
 * `getMatchDemocracy` to be dispatched too.
 */
export const useMatchDemocracyUpdated = createUseSocketActionHook(matchDemocracyUpdated);
