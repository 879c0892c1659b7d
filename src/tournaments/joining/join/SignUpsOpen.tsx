import {useIntl} from 'react-intl';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import {WideButton} from '#/ui/buttons/WideButton';
import {Block, Centered} from '../layout';
import {useEntry} from '../useEntry';

/** When the sign-ups open, while that is still to come. */
export function useSignUpsStart(championshipId: string): number | undefined {
  const {championship, subscription} = useEntry(championshipId);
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
    <Block>
      <Centered weight="bold">{formatMessage(sharedMessages.signupsOpenOnX, {date})}</Centered>
      <WideButton disabled>{formatMessage(sharedMessages.joinTournament)}</WideButton>
    </Block>
  );
}
