import {createAction} from '@reduxjs/toolkit';
import logger from '#/core/log/logger';
import {isRecord} from '#/core/records';

export const chatErrorTypes = {
  IQ_ERROR: 'IQ_ERROR',
  PRESENCE_ERROR: 'PRESENCE_ERROR',
  MESSAGE_ERROR: 'MESSAGE_ERROR',
  MESSAGE_ERROR_EMPTY_BODY: 'MESSAGE_ERROR_EMPTY_BODY',
  REST_API_ERROR: 'REST_API_ERROR',
} as const;

export interface ChatError {
  errorId: string;
  errorType: keyof typeof chatErrorTypes;
  timestamp: number;
  /** The stanza, or its JSON text. */
  data: {asJson: object} | string;
  message: string;
}

export const errorAction = createAction<ChatError>('ERROR');

/** Logs an error and gives its action. */
export function error(payload: ChatError) {
  logger.error(payload.message, {
    level: 'error',
    extra: [
      ['errorId', payload.errorId],
      ['errorType', payload.errorType],
    ],
  });
  return errorAction(payload);
}

function getStanzaAttribute({data}: ChatError, name: '_from' | '_id'): string | undefined {
  const value = typeof data === 'object' && (data.asJson as Record<string, unknown>)[name];
  return typeof value === 'string' ? value : undefined;
}

/** The room that has turned a join down. */
export const getRefusingRoomId = (chatError: ChatError): string | undefined =>
  chatError.errorType === 'PRESENCE_ERROR'
    ? getStanzaAttribute(chatError, '_from')?.split('@')[0]
    : undefined;

function hasCondition({data}: ChatError, conditions: readonly string[]): boolean {
  const {error: errorElement} = (typeof data === 'object' ? data.asJson : {}) as {error?: unknown};
  return isRecord(errorElement) && conditions.some(condition => condition in errorElement);
}

/** The room's own word that somebody doesn't belong there. */
export const isRoomAccessDenied = (chatError: ChatError): boolean =>
  hasCondition(chatError, ['forbidden', 'registration-required']);

/** The room isn't there: it has gone, as with its team, or is still being made. */
export const isRoomNotFound = (chatError: ChatError): boolean =>
  hasCondition(chatError, ['item-not-found']);

/** Nobody is there to say whether somebody belongs to the room. */
export const isRoomServiceUnavailable = (chatError: ChatError): boolean =>
  hasCondition(chatError, [
    'internal-server-error',
    'remote-server-not-found',
    'remote-server-timeout',
    'service-unavailable',
  ]);

/** The query that the server has answered with an error. */
export const getRefusedQueryId = (chatError: ChatError): string | undefined =>
  chatError.errorType === 'IQ_ERROR' ? getStanzaAttribute(chatError, '_id') : undefined;
