import type {ReactNode} from 'react';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {useEasyJoin, usePreJoinErrors} from '#/tournaments/data/joining/hooks';
import {TeamBannerProvider} from './banner/TeamBannerProvider';
import {TeamPanel} from './banner/TeamPanel';
import {DefaultJoinTournament} from './join/DefaultJoinTournament';
import {EasyJoinTournament} from './join/EasyJoinTournament';
import {JoinPlaceholder} from './join/JoinPlaceholder';
import {canStillJoin} from './join/rules';
import {LeaveAndRejoinPanel} from './leaving/LeaveAndRejoinPanel';
import {LeaveTeamSheet} from './leaving/LeaveTeamSheet';
import {LeaveTournamentButton} from './leaving/LeaveTournamentButton';
import {BaseRequirements} from './requirements/BaseRequirements';
import {EasyJoinRequirements} from './requirements/EasyJoinRequirements';
import {TournamentFullPanel} from './requirements/TournamentFullPanel';
import {JoinScreeningInfo} from './screening/JoinScreeningInfo';
import {useTournamentEntry} from './useTournamentEntry';

interface Props extends WithChampionshipId {
  /** While true, unmet requirements are hidden, because data for checking them might be missing. */
  isLoading?: boolean;
  /**
   * While true, the join button shows a spinner, because it is unknown whether the user has joined.
   */
  isEntryLoading?: boolean;
  /** Shown at the top of the team panel once the tournament is over. */
  congratulations?: ReactNode;
}

/**
 * Shows whether the user has joined a tournament, and what they still have to do. In the
 * registration mode "EASY_JOIN", players join alone with a single press and form a team afterwards.
 */
export function JoinArea({championshipId, isLoading, isEntryLoading, congratulations}: Props) {
  const {championship} = useTournamentEntry(championshipId);
  const {isEasyJoinEnabled} = useEasyJoin({championshipId});
  const {errors} = usePreJoinErrors(championshipId);
  const sharedProps = {championshipId};
  // The registration mode is unknown until the tournament has loaded. Show no buttons until then,
  // because the wrong "Leave" button could withdraw the user's whole team.
  if (!championship) return <JoinPlaceholder isLoading={isLoading} />;
  if (!isEasyJoinEnabled) {
    return (
      <>
        <JoinScreeningInfo {...sharedProps} />
        <LeaveTournamentButton {...sharedProps} />
        <DefaultJoinTournament {...sharedProps} isEntryLoading={isEntryLoading} />
      </>
    );
  }
  const canJoin = canStillJoin(championship.status);
  return (
    <TeamBannerProvider {...sharedProps}>
      <EasyJoinTournament {...sharedProps} isEntryLoading={isEntryLoading} />
      {canJoin && errors.length > 0 && !isLoading && <BaseRequirements errors={errors} />}
      {canJoin && <EasyJoinRequirements {...sharedProps} />}
      <TournamentFullPanel {...sharedProps} />
      <LeaveAndRejoinPanel {...sharedProps} />
      <TeamPanel congratulations={congratulations} />
      <LeaveTeamSheet {...sharedProps} />
    </TeamBannerProvider>
  );
}
