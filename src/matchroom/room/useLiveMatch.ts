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
import {combineLoading, type LoadingState, treatNotFoundAsGone} from '#/ui/async/loadingState';
import {useGetChunkedUserSummaries} from '#/users/data/summaries/hooks';
import {useMatchSelector} from '../shared/useMatchSelector';

/** Keeps a match, its call for an admin and its players current for as long as its room is open. */
export function useLiveMatch(matchId: string): LoadingState {
  const dispatch = useAppDispatch();
  // An answer that is on its way may lack what was pushed before the room listened.
  const isInProgress = isMatchStateIn(
    GROUP_STATES.STARTED_STATES_COMPLETE,
    useMatchSelector(selectMatchState, matchId),
  );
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

  return combineLoading(treatNotFoundAsGone(match), tickets);
}
