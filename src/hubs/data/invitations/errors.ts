import type {IntlShape} from 'react-intl';
import {firstServerError} from '#/core/rest/errors';
import {sharedMessages} from '#/l10n/sharedMessages';

interface InviteFailure {
  response?: {data?: {message?: string; payload?: unknown}};
}

/** Why an invitation into a tournament's team couldn't be accepted, in words for the player. */
export function getError(failure: unknown, formatMessage: IntlShape['formatMessage']) {
  const body = (failure as InviteFailure | undefined)?.response?.data;
  // This service keeps its errors one level deeper than the others.
  const code = firstServerError(body?.payload)?.code;
  if (code === 'invitations_br5') {
    return {
      title: formatMessage(sharedMessages.teamIsFull),
      description: formatMessage(sharedMessages.invitations_br5),
      code,
    };
  }
  return {
    title: formatMessage(sharedMessages.youCouldNotJoinThisTournament),
    description:
      code === 'invitations_nf0' ? formatMessage(sharedMessages.invitations_nf0) : body?.message,
    code,
  };
}
