import {getOwn} from '#/core/records';
import {LobbyStatus, LobbyStatusObsolete} from './types';

const V2_STATUS_BY_V1 = {
  [LobbyStatusObsolete.Waiting]: LobbyStatus.Waiting,
  [LobbyStatusObsolete.Queued]: LobbyStatus.Queued,
  [LobbyStatusObsolete.Playing]: LobbyStatus.Playing,
  [LobbyStatusObsolete.Ready]: LobbyStatus.Ready,
};

/** A lobby of the service's first version, with its status as the newer ones name it. */
export function transformLobbyV1ToV2<L extends {status?: string}>({status, ...lobby}: L) {
  return {...lobby, status: getOwn(V2_STATUS_BY_V1, status)};
}
