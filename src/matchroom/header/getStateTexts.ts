import type {IntlShape} from 'react-intl';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';

interface MatchStateInfo {
  /** The state of the match or, if the match is finished, its status. */
  state?: string;
  isFfa: boolean;
  scheduledAt?: number;
}

const STATE_MESSAGES = new Map(
  Object.entries({
    SUBSTITUTION: sharedMessages.substitution,
    CAPTAIN_PICK: sharedMessages.captainPick,
    VOTING: sharedMessages.voting,
    PAUSED: sharedMessages.onHold,
    READY: sharedMessages.ready,
    MANUAL_RESULT: sharedMessages.manualResult,
    CONFIGURING: sharedMessages.configuring,
    ABORTED: sharedMessages.aborted,
    CANCELLED: sharedMessages.cancelled,
    FINISHED: sharedMessages.finished,
    ONGOING: sharedMessages.ongoing,
  }),
);

/**
 * Returns the texts that are displayed between the factions if there is no score. Most free-for-all
 * matches have a general title, because their header shows no factions.
 */
export function getStateTexts(
  {state = '', isFfa, scheduledAt}: MatchStateInfo,
  {formatMessage, locale}: IntlShape,
): {title?: string; message?: string} {
  const hasTitle =
    (isFfa && state !== 'MANUAL_RESULT') || state === 'ABORTED' || state === 'CANCELLED';
  const title = hasTitle ? formatMessage(sharedMessages.matchroom) : undefined;
  if (state === 'SCHEDULED' && scheduledAt) {
    const day = formatDate(scheduledAt, 'day', locale);
    const time = formatDate(scheduledAt, 'time', locale);
    return isFfa ? {title, message: `${day} ${time}`} : {title: day, message: time};
  }
  const message = STATE_MESSAGES.get(state);
  return {title, message: message && formatMessage(message)};
}
