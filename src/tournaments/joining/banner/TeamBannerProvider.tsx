import type {ReactNode} from 'react';
import {useState} from 'react';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetTeamV2} from '#/teams/data/hooks';
import {selectTeam} from '#/teams/data/selectors';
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
  describeMembers,
  fillMissingRoles,
  filterMembersById,
  playersOf,
  sameLineUp,
  withoutDeparted,
} from './members';
import {useUnsavedChange} from './useUnsavedChange';

/** The one owner of what the team panel and its sheets show and change. */
export function TeamBannerProvider({
  championshipId,
  children,
}: WithChampionshipId & {children: ReactNode}) {
  const {championship, subscription: entry} = useTournamentEntry(championshipId);
  const {registration} = useEasyJoin({championshipId});
  const {totalPlayersRequired: rosterSize} = usePlayersRequiredRequirement({championshipId});

  const [current, setCurrent] = useState<{sheet?: EJBottomSheet; pickedTeamId?: string}>({});
  const [sheetOnScreen, setSheetOnScreen] = useState<EJBottomSheet>();

  const teamId = current.pickedTeamId ?? entry?.team?.id;
  // Who plays alone is their own team, which the teams service doesn't know.
  useGetTeamV2(() => ({teamId: requireArg(rosterSize !== 1 && teamId)}), {force: true});
  const team = useAppSelector(state => selectTeam(state, {teamId}));
  // A temporary team hears of its newcomers by the entry first, and what is over stays as it was.
  const isOver = getMacroStatus(championship?.status) === 'finished';
  const isStable = entry?.team?.status === 'STABLE';
  const enteredTeam = useAppSelector(state => selectTeam(state, {teamId: entry?.team?.id}));
  const enteredIds = isStable && !isOver ? enteredTeam?.members_ids : undefined;
  const memberIds = current.pickedTeamId && !isOver ? team?.members_ids : enteredIds;
  const subscription = entry && withoutDeparted(entry, memberIds);
  const entered = current.pickedTeamId ? [] : playersOf(subscription);
  const ids = [...new Set([...(team?.members_ids ?? []), ...entered])];
  const {data: summaries} = useGetUserSummariesV2(() => requireArg(ids.length > 0 && ids));
  const sources = entry && {championship, subscription: entry, registration, team, summaries};
  const allTeamMembers = sources && describeMembers(ids, sources);

  const {dispatchAndWait, isLoading: isSaving} = useDispatchableUpdateSubscriptionV2();
  const {showToast} = useJoinErrorToast();
  // By content: reading the same subscription again takes nothing from the captain.
  const version = JSON.stringify(entry && [entry.id, entry.team?.id, fillMissingRoles(entry)]);
  const [changes, setChanges] = useUnsavedChange<LineUp>(version, isSaving);
  const temporarySubscription = entry && withoutDeparted({...entry, ...changes}, memberIds);

  async function save(lineUp: TeamLineUp): Promise<boolean> {
    if (!entry) return false;
    const saving = dispatchAndWait({
      championshipId,
      subscriptionId: entry.id,
      changes: lineUp,
    });
    const isSaved = await waitForSuccess(saving, showToast);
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
        haveUnsavedChanges: !sameLineUp(subscription, temporarySubscription),
        team,
        allTeamMembers,
        roster: filterMembersById(allTeamMembers, temporarySubscription?.roster),
        currentRoster:
          sources && describeMembers(withoutDeparted(entry, enteredIds).roster ?? [], sources),
        subsAndCoachesEnabled: Boolean(
          championship?.substitutionConfiguration?.maxSubstitutes ||
            championship?.coachesConfiguration?.enabled,
        ),
        updateTemporarySubscription: more => setChanges(earlier => ({...earlier, ...more})),
        resetChanges: () => setChanges(undefined),
        save,
        isSaving,
        selectPremadeTeam: pickedTeamId => setCurrent({sheet: 'selectPlayers', pickedTeamId}),
        currentBottomSheet: current.sheet,
        setCurrentBottomSheet: sheet => setCurrent({sheet}),
        closeBottomSheet: () => setCurrent({}),
        sheetOnScreen,
        setSheetOnScreen,
      }}
    >
      {children}
    </TeamBannerContext>
  );
}
