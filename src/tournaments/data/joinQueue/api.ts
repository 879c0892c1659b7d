import {RETRY_OFTEN} from '#/core/rest/client';
import {resendUntilResponse} from '#/core/rest/resendUntilResponse';
import {buildPath, championships} from '../championship/api';

const getQueuePath = (championshipId: string, ...segments: string[]) =>
  buildPath(championshipId, 'queue', ...segments);

/**
 * The requests for the join queue. A "match" is a new team that the queue proposes to some of the
 * waiting players.
 */
export const joinQueueApi = {
  fetchChampionshipJoinQueue: (championshipId: string) =>
    championships.get(getQueuePath(championshipId)),
  // The REST client must not retry, because the join queue's worker repeats this request while the
  // player is in the queue. Retries would double the load during an outage.
  fetchChampionshipJoinQueueEntry: (championshipId: string, userId: string) =>
    championships.get(getQueuePath(championshipId, 'entry'), {params: {userId}, retries: 0}),
  joinChampionshipJoinQueue: (championshipId: string, users: string[]) =>
    championships.post(getQueuePath(championshipId, 'entry'), {users}),
  leaveChampionshipJoinQueue: (championshipId: string, queueEntryId: string) =>
    championships.delete(getQueuePath(championshipId, 'entry', queueEntryId)),
  // The REST client must not retry, because the join queue's worker already repeats this request.
  fetchChampionshipJoinQueueMatch: (championshipId: string, queueMatchId: string) =>
    championships.get(getQueuePath(championshipId, 'match', queueMatchId), {retries: 0}),
  acceptChampionshipJoinQueueMatch: (championshipId: string, queueMatchId: string) =>
    resendUntilResponse(() =>
      championships.put(
        getQueuePath(championshipId, 'match', queueMatchId),
        {response: true},
        RETRY_OFTEN,
      ),
    ),
};
