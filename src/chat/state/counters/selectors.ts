import {
  makeRecordPropSelector,
  makeRecordSelector,
  makeRecordsSelector,
} from '#/core/store/recordStoreHelpers';

export const selectCounters = makeRecordsSelector('counters');
export const selectChannelCounters = makeRecordSelector('counters', 'channelId');

const createFieldSelector = makeRecordPropSelector(selectChannelCounters);
export const selectLastSeen = createFieldSelector('lastSeen');
export const selectLastSent = createFieldSelector('lastSent');
export const selectPreview = createFieldSelector('preview');
export const selectPreviewMessageId = createFieldSelector('preview_id');
export const selectUnreadMentions = createFieldSelector('unreadMentions');
export const selectUnreadMessages = createFieldSelector('unreadMessages');
