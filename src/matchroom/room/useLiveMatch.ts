import {useEffect, useState} from 'react';
import {useAppDispatch} from '#/core/store/hooks';
import {GROUP_STATES, isMatchStateIn} from '#/matchmaking/data/match/constants';
import {
  useGetMatch,
  useMatchPartialResultsUpdated,
  useMatchResultsUpdated,
  useMatchStateUpdated,
  useMatchUpdated,
} from '#/matchmaking/data/match/hooks';
import {makeSelectMissingUserSummaryIdsForMatch} from '#/matchmaking/data/match/matchroomSelectors';
import {selectMatchState} from '#/matchmaking/data/match/selectors';
import {useGetMatchTickets, useMatchTicketUpdated} from '#/matchmaking/data/tickets/hooks';
import {fetchDemocracyRequest} from '#/matchmaking/data/votes/legacyRequests';
import {selectIsVotingComplete} from '#/matchmaking/data/votes/selectors';
import {combineRequests, type LoadingState, treatNotFoundAsGone} from '#/ui/async/loadingState';
import {useGetChunkedUserSummaries} from '#/users/data/summaries/hooks';
import {useMatchSelector} from '../shared/useMatchSelector';

/** Keeps the match, its tickets and its players up to date while the match room is open. */
export function useLiveMatch(matchId: string): LoadingState {
  const dispatch = useAppDispatch();
  const state = useMatchSelector(selectMatchState, matchId);
  // Assume that a match is in progress until it is loaded. Otherwise, failed requests would be
  // retried too late.
  const isInProgress = !state || isMatchStateIn(GROUP_STATES.STARTED_STATES_COMPLETE, state);
  // Don't reuse a request that is already in flight, because its response might be older than
  // events that arrived before the room subscribed to them.
  const match = useGetMatch({matchId}, {forceNew: true, shouldPollFast: isInProgress});
  useMatchUpdated({matchId});
  useMatchStateUpdated({matchId});
  useMatchResultsUpdated({matchId});
  useMatchPartialResultsUpdated({matchId});

  const tickets = useGetMatchTickets({matchGuid: matchId, sort: 'desc', limit: 1});
  useMatchTicketUpdated({matchId});

  const [selectMissingUserIds] = useState(makeSelectMissingUserSummaryIdsForMatch);
  useGetChunkedUserSummaries(useMatchSelector(selectMissingUserIds, matchId));

  const isVoteComplete = useMatchSelector(selectIsVotingComplete, matchId);
  useEffect(() => {
    if (isVoteComplete) dispatch(fetchDemocracyRequest(matchId));
  }, [isVoteComplete, matchId, dispatch]);

  return combineRequests(treatNotFoundAsGone(match), tickets);
}
