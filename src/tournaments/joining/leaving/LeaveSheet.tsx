/*
 * Lays out the confirmation for leaving a tournament, without knowing how leaving works. Callers
 * supply the label, the loading state and the callbacks, so the same sheet can serve for
 * withdrawing a team and for leaving one. Pressing a button only runs its callback, so closing the
 * sheet is up to the caller.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Subscription} from '#/tournaments/data/subscriptions/types';
import {WideButton} from '#/ui/buttons/WideButton';
import ActionSheet from '#/ui/sheets/ActionSheet';
import {Column} from '../layout';

interface Props {
  isVisible: boolean;
  onClose: () => void;
  onCancel: () => void;
  /** Whether the user leaves without any teammates. */
  isAlone: boolean;
  /** The label of the button that confirms leaving. */
  label: string;
  isLeaving?: boolean;
  onLeave: () => void;
}

/**
 * A missing subscription, team or member list counts as zero members and gives true. With two
 * members, `2 <= 1` gives false.
 */
export const isOnlyTeamMember = (subscription?: Subscription): boolean =>
  (subscription?.team?.members?.length ?? 0) <= 1;

/**
 * The rest props `sheet` contain `isVisible` and `onClose`, which go to `ActionSheet` unchanged.
 */
export function LeaveSheet({isAlone, label, isLeaving, onLeave, onCancel, ...sheet}: Props) {
  const {formatMessage} = useIntl();
  return (
    <ActionSheet
      {...sheet}
      title={formatMessage(sharedMessages.leaveThisTournament)}
      subtitle={formatMessage(
        isAlone
          ? sharedMessages.leaveThisSoloTournamentMessage
          : sharedMessages.leaveThisTournamentMessage,
      )}
    >
      <Column>
        <WideButton color="alert" isLoading={isLeaving} onPress={onLeave}>
          {label}
        </WideButton>
        <WideButton variant="text" color="hint" onPress={onCancel}>
          {formatMessage(sharedMessages.cancel)}
        </WideButton>
      </Column>
    </ActionSheet>
  );
}
