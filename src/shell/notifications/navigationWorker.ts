import {call, takeLatest} from 'redux-saga/effects';
import {
  NotificationInteraction,
  UserPushNotificationInteractionEvent,
} from '#/analytics/events/actions';
import {Analytics} from '#/analytics/tracker/Analytics';
import {guidToJidNode} from '#/chat/state/addressing/channelIds';
import {type ChannelType, ChannelTypes} from '#/chat/state/addressing/channelTypes';
import logger from '#/core/log/logger';
import {select} from '#/core/workers/effects';
import {isolateErrors} from '#/core/workers/errorHandling';
import {selectMatchState} from '#/matchmaking/data/match/selectors';
import {navigate, push} from '#/navigation/navigationService';
import {openScreenFromOutside} from '#/navigation/openScreenFromOutside';
import {NavigationActionType, type openMessagesScreen} from '#/navigation/slice';
import {getFocusedChannelId, getFocusedCheckinId} from '#/navigation/useFocusedRouteName';
import {NOTIFICATION_CLICKED, type notificationClicked} from '#/push/actions';
import {isNotificationCategory, NOTIFICATION_TARGETS} from './notificationTargets';

export function* onOpenMessages({payload}: ReturnType<typeof openMessagesScreen>): Generator {
  const {push: shouldPush, ...params} = payload;
  // Don't open the chat twice. On a slow phone, the second tap of a double tap can arrive when the
  // chat is already open.
  if (getFocusedChannelId() === params.channelId) return;
  // Don't cover a check-in. It has no button that opens a chat, so the player has pressed a button on
  // the screen below, just when the check-in opened.
  if (getFocusedCheckinId()) return;
  yield call(shouldPush ? push : navigate, 'Messages', params);
}

const openGroupChat = (channelType: ChannelType, guid: string) =>
  call(navigate, 'Messages', {channelId: guidToJidNode({guid, channelType}), channelType});

export function* onOpenHubs({payload}: {payload: {hubId: string}}): Generator {
  yield openGroupChat(ChannelTypes.HUB, payload.hubId);
}

export function* onOpenChampionship({payload}: {payload: {championshipId: string}}): Generator {
  yield openGroupChat(ChannelTypes.CHAMPIONSHIP, payload.championshipId);
}

export function* onNotificationClicked({
  payload: {notification},
}: ReturnType<typeof notificationClicked>): Generator {
  const {category, data} = notification;
  const parameters = {championshipId: data.championshipId};
  const interaction = NotificationInteraction.OPENED;
  Analytics.track(
    UserPushNotificationInteractionEvent({notificationId: category, interaction, parameters}),
  );
  if (!isNotificationCategory(category)) {
    logger.log('No notification handler defined for', category);
    return;
  }
  const target = NOTIFICATION_TARGETS[category](data);
  if (!target) {
    logger.log('Notification clicked, but failed to understand:', notification);
    return;
  }
  if (category === 'match_checkin') {
    // Do nothing if the match hasn't loaded yet or is in its check-in. The app opens the check-in
    // by itself as soon as the match has loaded.
    const state = yield* select(selectMatchState, {matchId: data.match_id});
    if (!state || state === 'CHECK_IN') return;
  }
  yield call(openScreenFromOutside, target, 'Push Notification');
}

/** Opens a screen when an action requests this or when the player taps a notification. */
export function* navigationSaga(): Generator {
  yield takeLatest(NavigationActionType.OpenMessagesScreen, isolateErrors(onOpenMessages));
  yield takeLatest(NOTIFICATION_CLICKED, isolateErrors(onNotificationClicked));
  yield takeLatest(NavigationActionType.OpenHubsScreen, isolateErrors(onOpenHubs));
  yield takeLatest(NavigationActionType.OpenChampionshipScreen, isolateErrors(onOpenChampionship));
}
