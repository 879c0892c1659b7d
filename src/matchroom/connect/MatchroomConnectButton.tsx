/*
 * Turns the match's connect options into one button per link, each of which opens its URL. Without
 * a faction of their own or without options, users see nothing.
 */
import {useIntl} from 'react-intl';
import {openGameUrl} from '#/core/externalUrls';
import {getLocalizedText} from '#/l10n/getLocalizedText';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useOwnFactionId} from '../shared/currentUserHooks';
import {NextStepButton} from '../shared/NextStepButton';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';
import {selectMobileMatchConnectOptions} from './connectOptions';

/** The buttons that open the game and connect to the match. They are hidden from spectators. */
export function MatchroomConnectButton({matchId}: WithMatchId) {
  const {formatMessage, locale} = useIntl();
  const ownFactionId = useOwnFactionId(matchId);
  const options = useMatchSelector(selectMobileMatchConnectOptions, matchId);
  if (!ownFactionId || !options) return null;

  // A filled `deepLinks` list wins over the single `deepLink`. If both are missing, the
  // placeholder entry is dropped by the filter below and no button appears.
  const links = options.deepLinks?.length
    ? options.deepLinks
    : [{url: options.deepLink ?? '', label: undefined}];
  // The URL is also the React key, so it must be unique within the list.
  return links
    .filter(({url}) => url)
    .map(({url, label}) => (
      <NextStepButton key={url} onPress={() => openGameUrl(url)}>
        {getLocalizedText(label, locale, formatMessage(sharedMessages.connect))}
      </NextStepButton>
    ));
}
