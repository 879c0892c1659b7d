/*
 * Turns the error of a failed account linking into the title and description of an alert. The
 * table is tried first, then the error's own message. If neither gives a text, the error is logged
 * and a general text is returned.
 */
import type {IntlShape} from 'react-intl';
import logger from '#/core/log/logger';
import {getOwn} from '#/core/records';
import type {OperationError} from '#/games/data/accounts/types';
import {translateSafeMessage} from '#/l10n/safeMessages';
import {type MessageKey, sharedMessages} from '#/l10n/sharedMessages';

/**
 * Several codes can share a text: `game_user_bg6` and `game_user_bg7` both give
 * `gameRegisteredByAnotherUser`.
 */
const ERROR_DESCRIPTIONS: Record<string, MessageKey> = {
  err_g0: 'pleaseTryAgainLater',
  game_lol_br1: 'checkLoLClientCode',
  game_user_bg1: 'userDoesNotHaveGame',
  game_user_bg2: 'profileDoesNotMeetRequirements',
  game_user_bg4: 'profileDoesNotMeetRequirements',
  game_user_bg5: 'privateSteamAccount',
  game_user_bg6: 'gameRegisteredByAnotherUser',
  game_user_bg7: 'gameRegisteredByAnotherUser',
  game_user_bg8: 'pleaseTryAgainLater',
  platform_riot_nf1: 'platform_riot_nf1',
  platform_user_bg1: 'makeSureYouUseRightLoginInfo',
  platform_user_bg2: 'privateSteamAccount',
  platform_user_bg3: 'platformAccountIsBanned',
  platform_user_bg4: 'differentPlatformLoginUsed',
  platform_user_bg5: 'pleaseTryAgainLater',
  platform_user_bg6: 'platformAccountAlreadyRegistered',
  platform_user_bg7: 'platformAccountAlreadyRegistered',
  platform_user_bg9: 'platform_user_bg9',
  platform_user_f1: 'pleaseTryAgainLater',
};

/** Returns the texts of the alert that is shown if a game or platform account can't be linked. */
export function getError({code, message}: OperationError, intl: IntlShape, platform: string) {
  const messageKey = getOwn(ERROR_DESCRIPTIONS, code);
  // A code in the table takes precedence, so the error's message is then ignored.
  const description = messageKey
    ? translateSafeMessage({intl, id: messageKey, values: {platform}})
    : message;
  // An empty description counts as none. For example, `{code: 'x'}` has neither a table entry nor
  // a message, so it is logged below.
  if (description)
    return {code, title: intl.formatMessage(sharedMessages.registrationUnsuccessful), description};
  logger.error('Unhandled game registration error', {extra: [['error_code', code]]});
  return {
    code,
    title: intl.formatMessage(sharedMessages.uncaughtErrorTitle),
    description: intl.formatMessage(sharedMessages.uncaughtError),
  };
}
