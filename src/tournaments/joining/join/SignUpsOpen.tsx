/*
 * Announces the date and time at which sign-ups open, above a join button that can't be pressed
 * yet. The hook decides whether there is a start time to show. The component takes that time as a
 * plain number, so a caller has to rule out undefined first.
 */
import {useIntl} from 'react-intl';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import {WideButton} from '#/ui/buttons/WideButton';
import {CenteredText, JoinSection} from '../layout';
import {useTournamentEntry} from '../useTournamentEntry';

/** Returns when sign-ups open, or undefined if they are open or the user has already joined. */
export function useSignUpsStart(championshipId: string): number | undefined {
  const {championship, subscription} = useTournamentEntry(championshipId);
  // A championship that hasn't loaded has no status, so the result is undefined. The check also
  // lets TypeScript treat `championship` as defined in the next line.
  const isShown = championship?.status === 'created' && subscription?.status !== 'joined';
  return isShown ? championship.subscriptionStart : undefined;
}

export function SignUpsOpen({start}: {start: number}) {
  const {formatMessage, locale} = useIntl();
  const date = formatMessage(sharedMessages.dateAt, {
    dateDay: formatDate(start, 'longDate', locale),
    dateTime: formatDate(start, 'zonedTime', locale),
  });
  return (
    <JoinSection>
      <CenteredText weight="bold">
        {formatMessage(sharedMessages.signupsOpenOnX, {date})}
      </CenteredText>
      <WideButton disabled>{formatMessage(sharedMessages.joinTournament)}</WideButton>
    </JoinSection>
  );
}
