import {getOwn} from '#/core/records';
import {LobbyStatus, LobbyStatusObsolete} from './types';

const V2_STATUS_BY_V1 = {
  [LobbyStatusObsolete.Waiting]: LobbyStatus.Waiting,
  [LobbyStatusObsolete.Queued]: LobbyStatus.Queued,
  [LobbyStatusObsolete.Playing]: LobbyStatus.Playing,
  [LobbyStatusObsolete.Ready]: LobbyStatus.Ready,
};

/** Converts a lobby of API version 1, which uses older names for the statuses. */
export function transformLobbyV1ToV2<L extends {status?: string}>({status, ...lobby}: L) {
  return {...lobby, status: getOwn(V2_STATUS_BY_V1, status)};
}
