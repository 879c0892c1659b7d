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
  /** The stanza that caused the error, either parsed or as JSON text. */
  data: {asJson: object} | string;
  message: string;
}

export const errorAction = createAction<ChatError>('ERROR');

/** Logs an error and returns the action that reports it to the store. */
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

/** If this error is the rejection of a join, returns the id of the room that sent the error. */
export const getRefusingRoomId = (chatError: ChatError): string | undefined =>
  chatError.errorType === 'PRESENCE_ERROR'
    ? getStanzaAttribute(chatError, '_from')?.split('@')[0]
    : undefined;

function hasCondition({data}: ChatError, conditions: readonly string[]): boolean {
  const {error: errorElement} = (typeof data === 'object' ? data.asJson : {}) as {error?: unknown};
  return isRecord(errorElement) && conditions.some(condition => condition in errorElement);
}

/** Whether the room denied access to the user, for example because the user isn't a member. */
export const isRoomAccessDenied = (chatError: ChatError): boolean =>
  hasCondition(chatError, ['forbidden', 'registration-required']);

/** Whether the room doesn't exist, because it was deleted or hasn't been created yet. */
export const isRoomNotFound = (chatError: ChatError): boolean =>
  hasCondition(chatError, ['item-not-found']);

/** Whether the room's server failed, so that another attempt to join can succeed later. */
export const isRoomServiceUnavailable = (chatError: ChatError): boolean =>
  hasCondition(chatError, [
    'internal-server-error',
    'remote-server-not-found',
    'remote-server-timeout',
    'service-unavailable',
  ]);

/** Returns the id of the query that caused this error response. */
export const getRefusedQueryId = (chatError: ChatError): string | undefined =>
  chatError.errorType === 'IQ_ERROR' ? getStanzaAttribute(chatError, '_id') : undefined;
