import {useIntl} from 'react-intl';
import {openGame} from '#/core/outsideAddresses';
import {localeText} from '#/l10n/localeText';
import {sharedMessages} from '#/l10n/sharedMessages';
import {NextStepButton} from '../shared/NextStepButton';
import {type MatchProps, useOfMatch} from '../shared/useOfMatch';
import {useOwnFactionId} from '../shared/useOwnPart';
import {selectMobileMatchConnectOptions} from './connectOptions';

/** The ways into the game, for those who play. */
export function MatchroomConnectButton({matchId}: MatchProps) {
  const {formatMessage, locale} = useIntl();
  const ownFactionId = useOwnFactionId(matchId);
  const options = useOfMatch(selectMobileMatchConnectOptions, matchId);
  if (!ownFactionId || !options) return null;

  const links = options.deepLinks?.length
    ? options.deepLinks
    : [{url: options.deepLink ?? '', label: undefined}];
  return links
    .filter(({url}) => url)
    .map(({url, label}) => (
      <NextStepButton key={url} onPress={() => openGame(url)}>
        {localeText(label, locale, formatMessage(sharedMessages.connect))}
      </NextStepButton>
    ));
}
