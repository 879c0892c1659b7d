import type {ReactNode} from 'react';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {useEasyJoin, usePreJoinErrors} from '#/tournaments/data/joining/hooks';
import {TeamBannerProvider} from './banner/TeamBannerProvider';
import {TeamPanel} from './banner/TeamPanel';
import {DefaultJoinTournament} from './join/DefaultJoinTournament';
import {EasyJoinTournament} from './join/EasyJoinTournament';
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
  /** What the user lacks isn't known while the tournament loads. */
  isLoading?: boolean;
  /** The user may turn out to have joined already. */
  isEntryLoading?: boolean;
  /** Heads the team panel once the tournament is over. */
  congratulations?: ReactNode;
}

/** All that tells a player whether they are in a tournament, and what is still to do. */
export function JoinArea({championshipId, isLoading, isEntryLoading, congratulations}: Props) {
  const {championship} = useTournamentEntry(championshipId);
  const {isEasyJoinEnabled} = useEasyJoin({championshipId});
  const {errors} = usePreJoinErrors(championshipId);
  const sharedProps = {championshipId};
  // It tells which way in and out it has: the classic one takes the whole team along.
  if (!championship) return null;
  if (!isEasyJoinEnabled) {
    return (
      <>
        <JoinScreeningInfo {...sharedProps} />
        <LeaveTournamentButton {...sharedProps} />
        <DefaultJoinTournament {...sharedProps} isWaiting={isEntryLoading} />
      </>
    );
  }
  const canJoin = canStillJoin(championship.status);
  return (
    <TeamBannerProvider {...sharedProps}>
      <EasyJoinTournament {...sharedProps} isWaiting={isEntryLoading} />
      {canJoin && errors.length > 0 && !isLoading && <BaseRequirements errors={errors} />}
      {canJoin && <EasyJoinRequirements {...sharedProps} />}
      <TournamentFullPanel {...sharedProps} />
      <LeaveAndRejoinPanel {...sharedProps} />
      <TeamPanel congratulations={congratulations} />
      <LeaveTeamSheet {...sharedProps} />
    </TeamBannerProvider>
  );
}
