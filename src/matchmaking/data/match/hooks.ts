/*
 * Turns the requests and socket actions of matches into React hooks. Each request is combined with
 * a selector for a single match or for a list, while socket actions need no selector. The
 * factories run once, when the module loads, so every hook keeps its identity between renders.
 * Calling a factory inside a component would create a new hook on each render.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import type {RequestThunk} from '#/core/requests/types';
import * as events from './events';
import * as requests from './requests';
import type {Match} from './types';

/**
 * Both selectors are created once and shared by the hooks below, so the hooks for a single match
 * all read it in the same way, whichever request they belong to.
 */
const selectRequestedMatch = createSelectEntityByRequest<Match>();
const selectRequestedMatches = createSelectEntityListByRequest<Match>();

/**
 * Accepts reads and mutations alike, since both are passed as a `RequestThunk`. `R` is left open
 * because the payload type follows from the API call of each request, whereas the selector is
 * typed to return a `Match` in every case.
 */
const createUseMatchRequestHook = <A, R>(request: RequestThunk<A, R>) =>
  createUseDispatchableRequestHook(request, selectRequestedMatch);

/**
 * Wraps the same request as `useDispatchableGetMatch`, with the same selector. The two differ only
 * in the factory that creates them.
 */
export const useGetMatch = createUseRequestHook(requests.getMatch, selectRequestedMatch);
/**
 * Uses the list selector, because `getMatches` concerns several matches.
 * `useDispatchableGetMatches` pairs the same request with the same selector, but without the
 * factory for loading more.
 */
export const useGetMatches = createUseLoadMoreRequestHook(
  requests.getMatches,
  selectRequestedMatches,
);
export const useDispatchableGetMatches = createUseDispatchableRequestHook(
  requests.getMatches,
  selectRequestedMatches,
);

export const useDispatchableGetMatch = createUseMatchRequestHook(requests.getMatch);
/**
 * The underlying request takes `matchId` and `userId` together in one object, as does the one for
 * `useCheckinMatch`.
 */
export const usePick = createUseMatchRequestHook(requests.pick);
export const useConfirmSubstitution = createUseMatchRequestHook(requests.confirmSubstitution);
/**
 * Despite the similar name, this reads the check-in status through `getCheckInStatus`, while
 * `useCheckinMatch` performs the check-in through a mutation.
 */
export const useGetCheckinMatch = createUseMatchRequestHook(requests.getCheckInStatus);
export const useCheckinMatch = createUseMatchRequestHook(requests.checkInMatch);
export const useProposeMatchResult = createUseMatchRequestHook(requests.proposeMatchResult);
export const useAgreeMatchResult = createUseMatchRequestHook(requests.agreeMatchResult);
export const useRejectMatchResult = createUseMatchRequestHook(requests.rejectMatchResult);
export const useProposeSchedule = createUseMatchRequestHook(requests.proposeSchedule);
export const useAgreeSchedule = createUseMatchRequestHook(requests.agreeSchedule);
export const useCounterProposeSchedule = createUseMatchRequestHook(requests.counterProposeSchedule);
export const useSwitchTeam = createUseMatchRequestHook(requests.switchTeam);
export const useUpdateSpectators = createUseMatchRequestHook(requests.updateSpectators);
export const useUpdateMatchState = createUseMatchRequestHook(requests.updateMatchState);
export const useRestartMatch = createUseMatchRequestHook(requests.restartMatch);
export const useUpdateMatchResults = createUseMatchRequestHook(requests.updateMatchResults);
export const useReplayMatchRounds = createUseMatchRequestHook(requests.replayMatchRounds);

/**
 * The hooks from here on wrap socket actions. Their arguments come from the channel function of
 * the action, so the five hooks for match rooms depend on a `matchId`.
 */
export const useMatchUpdated = createUseSocketActionHook(events.matchUpdated);
export const useMatchStateUpdated = createUseSocketActionHook(events.matchStateUpdated);
export const useMatchCommandUpdated = createUseSocketActionHook(events.matchCommandUpdated);
export const useMatchResultsUpdated = createUseSocketActionHook(events.matchResultsUpdated);
export const useMatchPartialResultsUpdated = createUseSocketActionHook(
  events.matchPartialResultsUpdated,
);

/**
 * These actions listen on the private user channel instead of a match room.
 */
export const useUserMatchPrivateUpdated = createUseSocketActionHook(events.userMatchPrivateUpdated);
export const useUserMatchResultProposed = createUseSocketActionHook(events.userMatchResultProposed);
export const useUserMatchResultAgreed = createUseSocketActionHook(events.userMatchResultAgreed);
export const useUserMatchResultRejected = createUseSocketActionHook(events.userMatchResultRejected);
export const useUserMatchCheckinUpdated = createUseSocketActionHook(events.userMatchCheckinUpdated);
export const useUserMatchPlayingUpdate = createUseSocketActionHook(events.userMatchPlayingUpdate);
export const useUserMatchRescheduled = createUseSocketActionHook(events.userMatchRescheduled);
export const useUserAnticheatRequired = createUseSocketActionHook(events.userAnticheatRequired);
export const useUserGlobalRankingUpdate = createUseSocketActionHook(events.userGlobalRankingUpdate);
export const useUserQuickMatchFound = createUseSocketActionHook(events.userQuickMatchFound);
export const useUserQuickMatchPlacementMissing = createUseSocketActionHook(
  events.userQuickMatchPlacementMissing,
);
