import {useIntl} from 'react-intl';
import {useHasJustChanged} from '#/core/hooks/useHasJustChanged';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {useEasyJoin} from '#/tournaments/data/joining/hooks';
import {useBannerSheet} from '../banner/BannerSheet';
import {useTeamBanner} from '../banner/context';
import {useTournamentEntry} from '../useTournamentEntry';
import {isOnlyTeamMember, LeaveSheet} from './LeaveSheet';
import {useLeaveChampionship} from './useLeaveChampionship';

/**
 * Asks the user to confirm that they want to leave a tournament with the registration mode
 * "EASY_JOIN". A captain withdraws the whole team. Any other player leaves the team, which stays in
 * the tournament.
 */
export function LeaveTeamSheet({championshipId}: WithChampionshipId) {
  const {userId, subscription} = useTournamentEntry(championshipId);
  const {registration} = useEasyJoin({championshipId});
  const roles = registration?.players?.find(({id}) => id === userId)?.roles ?? [];
  const isCaptain = roles.includes('OWNER') || roles.includes('LEADER');
  return subscription ? (
    <LeaveTeamSheetContent
      championshipId={championshipId}
      isCaptain={isCaptain}
      isAlone={!isCaptain || isOnlyTeamMember(subscription)}
    />
  ) : null;
}

function LeaveTeamSheetContent({
  championshipId,
  isCaptain,
  isAlone,
}: WithChampionshipId & {isCaptain: boolean; isAlone: boolean}) {
  const {formatMessage} = useIntl();
  const {closeBottomSheet} = useTeamBanner();
  const {withdrawTeam, leaveTeam, isLeaving} = useLeaveChampionship(championshipId);
  // Another player can make this player the captain while the sheet is open.
  const hasRoleJustChanged = useHasJustChanged(isCaptain ? 'withdrawTeam' : 'leaveTeam');
  return (
    <LeaveSheet
      {...useBannerSheet('leave')}
      isAlone={isAlone}
      label={formatMessage(isCaptain ? sharedMessages.disbandTeam : sharedMessages.leaveTeam)}
      isLeaving={isLeaving}
      onLeave={() => {
        if (!hasRoleJustChanged) void (isCaptain ? withdrawTeam() : leaveTeam());
      }}
      onCancel={closeBottomSheet}
    />
  );
}
