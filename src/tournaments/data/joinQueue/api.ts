import {askWhileLate} from '#/core/rest/askWhileLate';
import {URGENT} from '#/core/rest/client';
import {championships, path} from '../championship/api';

const below = (championshipId: string, ...segments: string[]) =>
  path(championshipId, 'queue', ...segments);

export const joinQueueApi = {
  fetchChampionshipJoinQueue: (championshipId: string) => championships.get(below(championshipId)),
  fetchChampionshipJoinQueueEntry: (championshipId: string, userId: string) =>
    championships.get(below(championshipId, 'entry'), {params: {userId}}),
  joinChampionshipJoinQueue: (championshipId: string, users: string[]) =>
    championships.post(below(championshipId, 'entry'), {users}),
  leaveChampionshipJoinQueue: (championshipId: string, queueEntryId: string) =>
    championships.delete(below(championshipId, 'entry', queueEntryId)),
  fetchChampionshipJoinQueueMatch: (championshipId: string, queueMatchId: string) =>
    championships.get(below(championshipId, 'match', queueMatchId)),
  acceptChampionshipJoinQueueMatch: (championshipId: string, queueMatchId: string) =>
    askWhileLate(() =>
      championships.put(below(championshipId, 'match', queueMatchId), {response: true}, URGENT),
    ),
};
