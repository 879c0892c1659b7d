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

const oneMatch = createSelectEntityByRequest<Match>();
const listOfMatches = createSelectEntityListByRequest<Match>();

const command = <A, R>(request: RequestThunk<A, R>) =>
  createUseDispatchableRequestHook(request, oneMatch);

export const useGetMatch = createUseRequestHook(requests.getMatch, oneMatch);
export const useGetMatches = createUseLoadMoreRequestHook(requests.getMatches, listOfMatches);
export const useDispatchableGetMatches = createUseDispatchableRequestHook(
  requests.getMatches,
  listOfMatches,
);

export const useDispatchableGetMatch = command(requests.getMatch);
export const usePick = command(requests.pick);
export const useConfirmSubstitution = command(requests.confirmSubstitution);
export const useGetCheckinMatch = command(requests.getCheckInStatus);
export const useCheckinMatch = command(requests.checkInMatch);
export const useProposeMatchResult = command(requests.proposeMatchResult);
export const useAgreeMatchResult = command(requests.agreeMatchResult);
export const useRejectMatchResult = command(requests.rejectMatchResult);
export const useProposeSchedule = command(requests.proposeSchedule);
export const useAgreeSchedule = command(requests.agreeSchedule);
export const useCounterProposeSchedule = command(requests.counterProposeSchedule);
export const useSwitchTeam = command(requests.switchTeam);
export const useUpdateSpectators = command(requests.updateSpectators);
export const useUpdateMatchState = command(requests.updateMatchState);
export const useRestartMatch = command(requests.restartMatch);
export const useUpdateMatchResults = command(requests.updateMatchResults);
export const useReplayMatchRounds = command(requests.replayMatchRounds);

export const useMatchUpdated = createUseSocketActionHook(events.matchUpdated);
export const useMatchStateUpdated = createUseSocketActionHook(events.matchStateUpdated);
export const useMatchCommandUpdated = createUseSocketActionHook(events.matchCommandUpdated);
export const useMatchResultsUpdated = createUseSocketActionHook(events.matchResultsUpdated);
export const useMatchPartialResultsUpdated = createUseSocketActionHook(
  events.matchPartialResultsUpdated,
);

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
