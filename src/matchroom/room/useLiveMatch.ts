import {useIsFocused} from '@react-navigation/native';
import {useEffect, useState} from 'react';
import {useAppDispatch} from '#/core/store/hooks';
import {
  useGetMatch,
  useMatchPartialResultsUpdated,
  useMatchResultsUpdated,
  useMatchStateUpdated,
  useMatchUpdated,
} from '#/matchmaking/data/match/hooks';
import {makeSelectMissingUserSummaryIdsForMatch} from '#/matchmaking/data/match/matchroomSelectors';
import {useGetMatchTickets, useMatchTicketUpdated} from '#/matchmaking/data/tickets/hooks';
import {fetchDemocracyRequest} from '#/matchmaking/data/votes/legacyRequests';
import {selectIsVotingComplete} from '#/matchmaking/data/votes/selectors';
import {useAfterGap} from '#/navigation/useAfterGap';
import {goneIfNotFound, type Loading, loadingAll} from '#/ui/loaded/loading';
import {useRetries} from '#/ui/loaded/useRetries';
import {useGetChunkedUserSummaries} from '#/users/data/summaries/hooks';
import {useOfMatch} from '../shared/useOfMatch';

/** Keeps a match, its call for an admin and its players current for as long as its room is open. */
export function useLiveMatch(matchId: string): Loading {
  const dispatch = useAppDispatch();
  // An answer that is on its way may lack what was pushed before the room listened.
  const match = useGetMatch({matchId}, {anew: true});
  useMatchUpdated({matchId});
  useMatchStateUpdated({matchId});
  useMatchResultsUpdated({matchId});
  useMatchPartialResultsUpdated({matchId});

  const tickets = useGetMatchTickets({matchGuid: matchId, sort: 'desc', limit: 1});
  useMatchTicketUpdated({matchId});

  const [selectStrangers] = useState(makeSelectMissingUserSummaryIdsForMatch);
  useGetChunkedUserSummaries(useOfMatch(selectStrangers, matchId));

  const isVoteComplete = useOfMatch(selectIsVotingComplete, matchId);
  useEffect(() => {
    if (isVoteComplete) dispatch(fetchDemocracyRequest(matchId));
  }, [isVoteComplete, matchId, dispatch]);

  const loading = loadingAll(goneIfNotFound(match), tickets);
  useAfterGap(loading.revalidate);
  useRetries({...match, revalidate: loading.revalidate}, useIsFocused());
  return loading;
}
