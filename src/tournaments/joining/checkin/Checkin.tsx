/*
 * A card with the time at which check-in opens or closes, and below it a check-in button for the
 * captain or a note for everyone else. Whether the button works depends on the state from
 * `useCheckin` and on free slots; pressing it runs `useCheckInTeam`. The card doesn't read
 * `isCheckinVisible`, so it doesn't hide itself once the team has checked in.
 */
import {useIntl} from 'react-intl';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {useHasReservedSlot, useIsTournamentFull} from '#/tournaments/data/joining/hooks';
import {WideButton} from '#/ui/buttons/WideButton';
import {CenteredText, JoinCard, JoinSection} from '../layout';
import {useTournamentEntry} from '../useTournamentEntry';
import {useCheckInTeam} from './useCheckInTeam';
import {useCheckin} from './useCheckin';

/** Shows when the check-in opens or closes, and the captain's button to check in. */
export function Checkin({championshipId}: WithChampionshipId) {
  const {formatMessage, locale} = useIntl();
  const {championship, subscription, isPreRegistration} = useTournamentEntry(championshipId);
  const {isCheckinEnabled, isCurrentUserLeader} = useCheckin({championship, subscription});
  const isFull = useIsTournamentFull(championshipId);
  const hasReservedSlot = useHasReservedSlot(championshipId);
  const {checkIn, isLoading} = useCheckInTeam(championshipId);

  const isCheckinOpen = championship?.status === 'checkin';
  // During check-in the closing time matters, and in any other status the opening time. If that
  // time is missing, nothing is rendered.
  const time = isCheckinOpen ? championship.checkinClear : championship?.checkinStart;
  if (!championship || !time) return null;
  const date = formatDate(time, 'dateAndTime', locale);
  // All four conditions must hold. A team with a reserved slot can thus still check in to a full
  // tournament.
  const hasNoFreeSlot =
    championship.registrationMode === 'EASY_JOIN' &&
    isPreRegistration &&
    isFull &&
    !hasReservedSlot;
  return (
    <JoinSection>
      <JoinCard>
        <CenteredText weight="bold">
          {formatMessage(isCheckinOpen ? sharedMessages.closes : sharedMessages.opens, {
            countdown: date,
          })}
        </CenteredText>
        {isCurrentUserLeader ? (
          <WideButton
            disabled={!isCheckinEnabled || hasNoFreeSlot}
            isLoading={isLoading}
            onPress={checkIn}
          >
            {formatMessage(sharedMessages.checkIn)}
          </WideButton>
        ) : (
          <CenteredText>
            {formatMessage(sharedMessages.captainMustCheckIn, {name: championship.name ?? ''})}
          </CenteredText>
        )}
      </JoinCard>
    </JoinSection>
  );
}
