import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {guidToJidNode} from '#/chat/state/addressing/channelIds';
import {removeRoom} from '#/chat/state/rooms/thunks';
import type {ChatThunk} from '#/chat/state/services';
import {
  REFETCH_AFTER_CHANGE,
  type RequestOptions,
  type SucceededAction,
} from '#/core/requests/types';
import type {UserTeamsQuery} from '#/teams/data/api';
import {getUserTeams} from '#/teams/data/requests';
import type {TeamRecord} from '#/teams/data/types';

/** Fetches the player's first 100 teams. */
export const fetchTeams = (userId: string, options?: RequestOptions) =>
  getUserTeams({userId, offset: 0, limit: 100}, options);

/** Refetches the player's teams in the background, because events about them can be missed. */
export const refetchTeams =
  (options = REFETCH_AFTER_CHANGE): ChatThunk =>
  (dispatch, getState) => {
    const userId = selectCurrentUserId(getState());
    if (userId) dispatch(fetchTeams(userId, options));
  };

export type TeamsResponse = SucceededAction<UserTeamsQuery, TeamRecord[] | undefined>;

/** Whether a response contains all of the player's teams, and not only one page or one game. */
function isCompleteList({payload, meta}: TeamsResponse): boolean {
  const {game, offset, limit = 0} = meta.request.args;
  return payload !== undefined && payload.length < limit && !game && !offset;
}

/**
 * Removes the rooms of former teams after a complete list of the player's teams has arrived. A room
 * stays if its team wasn't in `previousTeams`, the teams that were known when the request started.
 * The player might have joined that team since, or the platform might never list it.
 */
export const removeFormerTeamRooms =
  (response: TeamsResponse, previousTeams: RootState['listedTeams'] = {}): ChatThunk =>
  (dispatch, getState) => {
    if (!isCompleteList(response)) return;
    const {listedTeams} = getState();
    // Each list replaces the records of its teams, so an unchanged record wasn't listed again.
    const formerTeamIds = Object.keys(previousTeams).filter(
      guid => listedTeams[guid] === previousTeams[guid],
    );
    for (const guid of formerTeamIds)
      dispatch(removeRoom({channelId: guidToJidNode({guid, channelType: 'TEAM'})}));
  };
