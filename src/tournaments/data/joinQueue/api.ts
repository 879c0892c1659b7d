import {RETRY_OFTEN} from '#/core/rest/client';
import {resendUntilResponse} from '#/core/rest/resendUntilResponse';
import {championships, path} from '../championship/api';

const below = (championshipId: string, ...segments: string[]) =>
  path(championshipId, 'queue', ...segments);

export const joinQueueApi = {
  fetchChampionshipJoinQueue: (championshipId: string) => championships.get(below(championshipId)),
  fetchChampionshipJoinQueueEntry: (championshipId: string, userId: string, retries?: number) =>
    championships.get(below(championshipId, 'entry'), {params: {userId}, retries}),
  joinChampionshipJoinQueue: (championshipId: string, users: string[]) =>
    championships.post(below(championshipId, 'entry'), {users}),
  leaveChampionshipJoinQueue: (championshipId: string, queueEntryId: string) =>
    championships.delete(below(championshipId, 'entry', queueEntryId)),
  // The worker that follows a proposal tries again at a pace of its own.
  fetchChampionshipJoinQueueMatch: (championshipId: string, queueMatchId: string) =>
    championships.get(below(championshipId, 'match', queueMatchId), {retries: 0}),
  acceptChampionshipJoinQueueMatch: (championshipId: string, queueMatchId: string) =>
    resendUntilResponse(() =>
      championships.put(
        below(championshipId, 'match', queueMatchId),
        {response: true},
        RETRY_OFTEN,
      ),
    ),
};
