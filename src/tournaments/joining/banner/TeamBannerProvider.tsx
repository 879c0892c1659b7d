import type {ReactNode} from 'react';
import {useState} from 'react';
import {usePrevious} from '#/core/hooks/usePrevious';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetTeamV2} from '#/teams/data/hooks';
import {selectTeam} from '#/teams/data/selectors';
import {useLiveTeam} from '#/teams/data/useLiveTeam';
import {getMacroStatus} from '#/tournaments/data/championship/macroStatus';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {useEasyJoin, usePlayersRequiredRequirement} from '#/tournaments/data/joining/hooks';
import {useDispatchableUpdateSubscriptionV2} from '#/tournaments/data/subscriptions/hooks';
import type {LineUp, TeamLineUp} from '#/tournaments/data/subscriptions/types';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import {useGetUserSummariesV2} from '#/users/data/summaries/hooks';
import {useJoinErrorToast} from '../useJoinErrorToast';
import {useTournamentEntry} from '../useTournamentEntry';
import type {EJBottomSheet} from './context';
import {TeamBannerContext} from './context';
import {
  createTeamBannerMembers,
  fillMissingRoles,
  filterMembersById,
  getLineUpPlayerIds,
  isSameLineUp,
  removeDepartedMembers,
} from './members';
import {useUnsavedChange} from './useUnsavedChange';

/** Provides the state that the team panel and its sheets share. See `TeamBanner`. */
export function TeamBannerProvider({
  championshipId,
  children,
}: WithChampionshipId & {children: ReactNode}) {
  const {championship, subscription: savedSubscription} = useTournamentEntry(championshipId);
  const {registration} = useEasyJoin({championshipId});
  const {totalPlayersRequired: rosterSize} = usePlayersRequiredRequirement({championshipId});

  const [sheetState, setSheetState] = useState<{sheet?: EJBottomSheet; pickedTeamId?: string}>({});
  const [sheetOnScreen, setSheetOnScreen] = useState<EJBottomSheet>();

  const {pickedTeamId} = sheetState;
  const teamId = pickedTeamId ?? savedSubscription?.team?.id;
  // Don't request the team of a solo player. The ID of such a team is the player's user ID, and the
  // server has no team with this ID.
  useGetTeamV2(() => ({teamId: skipIfMissing(rosterSize !== 1 && !pickedTeamId && teamId)}), {
    force: true,
  });
  // The tournament's page subscribes only to the events of the saved team.
  useLiveTeam(pickedTeamId);
  const storedTeam = useAppSelector(state => selectTeam(state, {teamId}));
  const lastTeam = usePrevious(storedTeam, {skipFalsyValue: true});
  // If the picked team is disbanded while the captain selects its players, keep showing the team.
  // The server then rejects the selection, and a toast shows the error.
  const team = storedTeam ?? (lastTeam?.guid === pickedTeamId ? lastTeam : undefined);
  const savedTeam = useAppSelector(state =>
    selectTeam(state, {teamId: savedSubscription?.team?.id}),
  );

  // Remove players who have left the team from the line-up. Keep all players of a temporary team,
  // because new players appear in its line-up before they appear in the team. Also keep all players
  // once the tournament is over, because the line-up is final.
  const isOver = getMacroStatus(championship?.status) === 'finished';
  const isStable = savedSubscription?.team?.status === 'STABLE';
  const savedTeamMemberIds = isStable && !isOver ? savedTeam?.members_ids : undefined;
  const memberIds = pickedTeamId && !isOver ? team?.members_ids : savedTeamMemberIds;
  const subscription = savedSubscription && removeDepartedMembers(savedSubscription, memberIds);
  const savedPlayerIds = pickedTeamId ? [] : getLineUpPlayerIds(subscription);
  const userIds = [...new Set([...(team?.members_ids ?? []), ...savedPlayerIds])];
  const {data: summaries} = useGetUserSummariesV2(() =>
    skipIfMissing(userIds.length > 0 && userIds),
  );
  const memberSources = savedSubscription && {
    championship,
    subscription: savedSubscription,
    registration,
    team,
    summaries,
  };
  const allTeamMembers = memberSources && createTeamBannerMembers(userIds, memberSources);
  // Even while the captain selects players of another team, the panel shows the saved line-up.
  const currentRoster =
    memberSources &&
    createTeamBannerMembers(
      removeDepartedMembers(savedSubscription, savedTeamMemberIds).roster ?? [],
      memberSources,
    );

  const {dispatchAndWait, isLoading: isSaving} = useDispatchableUpdateSubscriptionV2();
  const {showToast} = useJoinErrorToast();
  // Compare the content, so that a refetch without changes doesn't discard the captain's unsaved
  // changes.
  const savedVersion = JSON.stringify(
    savedSubscription && [
      savedSubscription.id,
      savedSubscription.team?.id,
      fillMissingRoles(savedSubscription),
    ],
  );
  const [changes, setChanges] = useUnsavedChange<LineUp>(savedVersion, isSaving);
  const temporarySubscription =
    savedSubscription && removeDepartedMembers({...savedSubscription, ...changes}, memberIds);

  async function save(lineUp: TeamLineUp): Promise<boolean> {
    if (!savedSubscription) return false;
    const request = dispatchAndWait({
      championshipId,
      subscriptionId: savedSubscription.id,
      changes: lineUp,
    });
    const isSaved = await waitForSuccess(request, showToast);
    if (isSaved) setChanges(undefined);
    return isSaved;
  }

  return (
    <TeamBannerContext
      value={{
        championshipId,
        rosterSize,
        subscription,
        temporarySubscription,
        haveUnsavedChanges: !isSameLineUp(subscription, temporarySubscription),
        team,
        allTeamMembers,
        roster: filterMembersById(allTeamMembers, temporarySubscription?.roster),
        currentRoster,
        subsAndCoachesEnabled: Boolean(
          championship?.substitutionConfiguration?.maxSubstitutes ||
            championship?.coachesConfiguration?.enabled,
        ),
        updateTemporarySubscription: newChanges =>
          setChanges(previousChanges => ({...previousChanges, ...newChanges})),
        resetChanges: () => setChanges(undefined),
        save,
        isSaving,
        selectPremadeTeam: id => setSheetState({sheet: 'selectPlayers', pickedTeamId: id}),
        currentBottomSheet: sheetState.sheet,
        setCurrentBottomSheet: sheet => setSheetState({sheet}),
        closeBottomSheet: () => setSheetState({}),
        sheetOnScreen,
        setSheetOnScreen,
      }}
    >
      {children}
    </TeamBannerContext>
  );
}
