import {useState} from 'react';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {useLoadAllPages} from '#/core/requests/useLoadAllPages';
import {useAppSelector} from '#/core/store/hooks';
import {useGetUserTeams} from '#/teams/data/hooks';
import {makeSelectUserTeams} from '#/teams/data/selectors';
import type {TeamRecord} from '#/teams/data/types';

export const getTeamSize = (team: TeamRecord): number => team.members_ids?.length ?? 0;

/**
 * Loads the user's teams of a game, anew each time they are shown. Gives those of other games too, where
 * the store holds them.
 */
export function useOwnTeams(userId?: string, game?: string, isShown = true) {
  const teamsRequest = useGetUserTeams(
    () => ({userId: requireArg(userId), game: requireArg(game)}),
    {
      pagination: {pageSize: 100},
      force: isShown,
    },
  );
  useLoadAllPages(teamsRequest);
  const [selectTeams] = useState(makeSelectUserTeams);
  return {teamsRequest, teams: useAppSelector(state => selectTeams(state, {userId})) ?? []};
}
