/*
 * Turns an error of the championships service into a title, a description and a code. The error
 * code picks the app's own texts and their placeholder values, which come from the names in `data`
 * or from fixed positions in `parameters`. A nested helper then chooses between the app's text,
 * the server's message and a generic text, in that order. Codes without a case go through the same
 * helper without texts of their own, and are logged if the server sent no message.
 */
import type {ReactNode} from 'react';
import type {IntlShape} from 'react-intl';
import logger from '#/core/log/logger';
import type {ServerError} from '#/core/rest/errors';
import {type Message, sharedMessages as messages} from '#/l10n/sharedMessages';
import {defaultValues} from '#/ui/text/RichFormattedMessage';

export interface JoinServerError extends ServerError {
  /** The players who caused the error. */
  data?: {nickname?: string}[];
  /**
   * Read by position, and the meaning of a position depends on the code: comp_br39 reads indexes 2
   * and 3, while champ_f12 reads index 0.
   */
  parameters?: string[];
}

export interface JoinError {
  /** Empty if the caller should show its own title. */
  title: string;
  description: ReactNode;
  code?: string;
}

/**
 * Returns the texts for an error of the championships service. They explain why the user couldn't
 * join a championship, change their team or leave it.
 */
export function getError(error: JoinServerError | undefined, intl: IntlShape): JoinError {
  const {code, message, data} = error ?? {};
  const parameters = Array.isArray(error?.parameters) ? error.parameters : [];
  // `flatMap` drops the empty arrays, so null entries and missing or empty nicknames leave no
  // gaps: [{nickname: 'Ann'}, {}] gives ['Ann'].
  const players = Array.isArray(data) ? data.flatMap(player => player?.nickname || []) : [];
  const names = players.join(', ');

  /**
   * Uses the server's message if the value for a placeholder is missing, because the app's own text
   * would be incomplete.
   */
  function createJoinError(
    title?: Message,
    body?: Message,
    values: Record<string, string> = {},
  ): JoinError {
    const formattedTitle = title ? intl.formatMessage(title) : '';
    // `every` is true for an empty object, so a body without placeholders, as for comp_br28, is
    // used even if the server sent a message. A single empty value is enough to skip the body.
    if (body && Object.values(values).every(Boolean))
      return {
        title: formattedTitle,
        description: intl.formatMessage(body, {...defaultValues, ...values}),
        code,
      };
    if (message) return {title: formattedTitle, description: message, code};
    return {
      title: formattedTitle || intl.formatMessage(messages.uncaughtErrorTitle),
      description: intl.formatMessage(messages.uncaughtError),
      code,
    };
  }

  switch (code) {
    case 'champ_f17':
      return createJoinError(undefined, messages.error_champ_f17_body, {
        nicknames: players.join(','),
      });
    case 'champ_f1':
      // Without names this takes the singular branch with an empty `name`, which makes the helper
      // fall back.
      return players.length > 1
        ? createJoinError(messages.verifyAccount, messages.namesRequiredToVerify, {names})
        : createJoinError(messages.verifyAccount, messages.nameRequiredToVerify, {name: names});
    case 'comp_br39':
      return createJoinError(messages.error_comp_br39_title, messages.error_comp_br39_body, {
        nickname: parameters[3] ?? '',
        region: parameters[2] ?? '',
      });
    case 'champ_f11':
      return createJoinError(
        messages.ERROR_CHAMPIONSHIP_EMAIL_VERIFIED_TITLE,
        messages.ERROR_CHAMPIONSHIP_EMAIL_VERIFIED_BODY,
        {nicknames: names},
      );
    case 'champ_f12':
      return createJoinError(
        messages.ERROR_CHAMPIONSHIP_EMAIL_DOMAINS_WHITELIST_TITLE,
        messages.ERROR_CHAMPIONSHIP_EMAIL_DOMAINS_WHITELIST_BODY,
        {nicknames: parameters[0] ?? ''},
      );
    case 'champ_f18':
      return createJoinError(
        messages.ERROR_CHAMPIONSHIP_SENSITIVE_REQUIREMENTS_NOT_MATCH_TITLE,
        messages.ERROR_CHAMPIONSHIP_SENSITIVE_REQUIREMENTS_NOT_MATCH_BODY,
        {nicknames: parameters.filter(Boolean).join(', ')},
      );
    case 'comp_br28':
      return createJoinError(messages.error_comp_br28_title, messages.error_comp_br28_body);
  }
  if (!message)
    logger.error('unhandled_championship_subscription_update_response', {
      extra: [['error_code', code]],
    });
  return createJoinError();
}
