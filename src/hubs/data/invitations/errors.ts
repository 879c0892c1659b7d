import type {IntlShape} from 'react-intl';
import {getFirstServerError} from '#/core/rest/errors';
import {sharedMessages} from '#/l10n/sharedMessages';

interface InviteError {
  response?: {data?: {message?: string; payload?: unknown}};
}

type FormatMessage = IntlShape['formatMessage'];

export const TEAM_FULL = 'invitations_br5';

function parseInviteError(error: unknown) {
  const body = (error as InviteError | undefined)?.response?.data;
  // Unlike other services, the invitation service wraps its errors in `payload`.
  return {description: body?.message, code: getFirstServerError(body?.payload)?.code};
}

export const getHubInviteErrorInfo = (error: unknown, formatMessage: FormatMessage) => ({
  title: formatMessage(sharedMessages.youCouldNotJoinThisHub),
  ...parseInviteError(error),
});

/** Returns the texts to show if the player can't accept an invitation to a tournament team. */
export function getError(error: unknown, formatMessage: FormatMessage) {
  const {description, code} = parseInviteError(error);
  if (code === TEAM_FULL) {
    return {
      title: formatMessage(sharedMessages.teamIsFull),
      description: formatMessage(sharedMessages.invitations_br5),
      code,
    };
  }
  return {
    title: formatMessage(sharedMessages.youCouldNotJoinThisTournament),
    description:
      code === 'invitations_nf0' ? formatMessage(sharedMessages.invitations_nf0) : description,
    code,
  };
}
