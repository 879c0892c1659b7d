import {
  makeRecordPropSelector,
  makeRecordSelector,
  makeRecordsSelector,
} from '#/core/store/recordStoreHelpers';

export const selectCounters = makeRecordsSelector('counters');
export const selectChannelCounters = makeRecordSelector('counters', 'channelId');

const field = makeRecordPropSelector(selectChannelCounters);
export const selectLastSeen = field('lastSeen');
export const selectLastSent = field('lastSent');
export const selectPreview = field('preview');
export const selectPreviewMessageId = field('preview_id');
export const selectUnreadMentions = field('unreadMentions');
export const selectUnreadMessages = field('unreadMessages');
