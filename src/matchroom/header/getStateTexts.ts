import type {IntlShape} from 'react-intl';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';

interface MatchStateInfo {
  /** The match's state; of a finished one, how it ended. */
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

/** What stands between the factions where no score does. */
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
