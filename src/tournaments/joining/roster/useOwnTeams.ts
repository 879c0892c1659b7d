import {useState} from 'react';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useLoadAllPages} from '#/core/requests/useLoadAllPages';
import {useAppSelector} from '#/core/store/hooks';
import {useGetUserTeams} from '#/teams/data/hooks';
import {makeSelectUserTeams} from '#/teams/data/selectors';
import type {TeamRecord} from '#/teams/data/types';

export const getTeamSize = (team: TeamRecord): number => team.members_ids?.length ?? 0;

/**
 * Loads the user's teams for a game, and refetches them whenever they are shown. The result can
 * also contain cached teams for other games.
 */
export function useOwnTeams(userId?: string, game?: string, isShown = true) {
  const teamsRequest = useGetUserTeams(
    () => ({userId: skipIfMissing(userId), game: skipIfMissing(game)}),
    {
      pagination: {pageSize: 100},
      force: isShown,
    },
  );
  useLoadAllPages(teamsRequest);
  const [selectTeams] = useState(makeSelectUserTeams);
  return {teamsRequest, teams: useAppSelector(state => selectTeams(state, {userId})) ?? []};
}
