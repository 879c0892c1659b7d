/*
 * Reads pins and message reactions from their record slices by `messageId`, with `selectIsRead`
 * built on top of `selectPin`.
 */
import {
  makeRecordPropSelector,
  makeRecordSelector,
  makeRecordsSelector,
} from '#/core/store/recordStoreHelpers';

export const selectPins = makeRecordsSelector('pins');
export const selectPin = makeRecordSelector('pins', 'messageId');
export const selectIsRead = makeRecordPropSelector(selectPin)('isRead');

export const selectMessageReactions = makeRecordSelector('messageReactions', 'messageId');
