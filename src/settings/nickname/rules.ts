import {DateTime} from 'luxon';
import type {IntlShape} from 'react-intl';
import {parseDate} from '#/core/time/dates';
import {PLATFORM_CALENDAR} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {MembershipSummary} from '#/missions/data/summaries/types';
import {accountConstants} from '../constants/accountConstants';

const {MIN_LENGTH: minLength, MAX_LENGTH: maxLength} = accountConstants.NICKNAME;

/** Returns the error for the first rule that the nickname breaks. */
export function validateNickname(nickname: string | undefined, {formatMessage}: IntlShape) {
  if (!nickname) return formatMessage(sharedMessages.fieldRequired);
  if (nickname.length < minLength || nickname.length > maxLength) {
    return formatMessage(sharedMessages.errorNicknameLength, {minLength, maxLength});
  }
  return /^[\w-]+$/.test(nickname)
    ? undefined
    : formatMessage(sharedMessages.errorNicknameCharacterType);
}

/** If the nickname can't be changed yet, returns a message with the next possible date. */
export function getNextChangeMessage(
  summaries: MembershipSummary[] | undefined,
  {formatMessage, locale}: IntlShape,
) {
  // Ignore memberships of organizers, because only the platform's memberships allow nickname
  // changes.
  const summary = summaries?.find(
    ({entityType, nicknameChange}) =>
      entityType !== 'organizer' && nicknameChange?.eligible === false,
  );
  if (!summary?.nicknameChange) return undefined;
  const {lastTimeRedeemed, nextAvailableDate} = summary.nicknameChange;
  const calendar = {locale, ...PLATFORM_CALENDAR};
  return formatMessage(sharedMessages.nicknameLastChangedOnXNextDateY, {
    lastTimeRedeemed: parseDate(lastTimeRedeemed).toLocaleString(DateTime.DATE_FULL, calendar),
    nextAvailableDate: parseDate(nextAvailableDate).toLocaleString(
      DateTime.DATETIME_FULL,
      calendar,
    ),
  });
}

/**
 * Whether the server rejected the change, for example because the nickname is taken. After a server
 * error or without a response, the player can try to save the same nickname again.
 */
const isClientErrorStatus = (status?: number) => Boolean(status && status < 500);

export function getUpdateNicknameErrorMessage(status?: number) {
  if (!isClientErrorStatus(status)) return sharedMessages.somethingWentWrong;
  if (status === 403) return sharedMessages.errorNicknameBenefitUnavailable;
  return status === 409
    ? sharedMessages.errorNicknameUnavailableDuplicate
    : sharedMessages.errorNicknameUnavailable;
}

export interface NicknameForm {
  text: string;
  current?: string;
  /** Set if saving this text has failed. `status` is missing if there was no response. */
  failure?: {status?: number};
  availability?: string;
  eligibility?: string;
  validation?: string;
}

/** Returns the message below the field, and whether the "Save changes" button is enabled. */
export function getFormState(form: NicknameForm, {formatMessage}: IntlShape) {
  const {text, current, failure} = form;
  const validationError = form.availability || form.eligibility || form.validation;
  const saveError = failure && formatMessage(getUpdateNicknameErrorMessage(failure.status));
  return {
    message: [...new Set([saveError, validationError])].filter(Boolean).join('\n'),
    canSave: text !== current && !validationError && !isClientErrorStatus(failure?.status),
  };
}
