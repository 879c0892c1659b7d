import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {
  championshipJoinQueueMatchMemberReplied,
  championshipJoinQueueMatchProposal,
  championshipJoinQueueMatchReplied,
} from './events';
import {acceptChampionshipJoinQueueMatch, getChampionshipJoinQueueMatch} from './requests';

const nothing = () => undefined;

export const useAcceptChampionshipJoinQueueMatch = createUseDispatchableRequestHook(
  acceptChampionshipJoinQueueMatch,
  nothing,
);
/** Only loads it: read it with `selectJoinQueueMatch`. */
export const useGetChampionshipJoinQueueMatch = createUseRequestHook(
  getChampionshipJoinQueueMatch,
  nothing,
);

export const useChampionshipJoinQueueMatchProposal = createUseSocketActionHook(
  championshipJoinQueueMatchProposal,
);
export const useChampionshipJoinQueueMatchMemberReplied = createUseSocketActionHook(
  championshipJoinQueueMatchMemberReplied,
);
export const useChampionshipJoinQueueMatchReplied = createUseSocketActionHook(
  championshipJoinQueueMatchReplied,
);
