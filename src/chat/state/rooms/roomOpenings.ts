import {getOwn} from '#/core/records';
import {
  type Handler,
  makeEmptyObject,
  makeReducer,
  type Records,
} from '#/core/store/recordStoreHelpers';
import {leaveChannel} from '../channels/actions';
import {RECONNECTED} from '../connectionState';
import {errorAction, getRefusingRoomId, isRoomNotFound, isRoomServiceUnavailable} from '../errors';
import type {WithChannelId} from '../ids';
import type {WithPayload} from '../sliceHandlers';
import {alreadySubscribed, awaitInvite, rejoinRoom, removeMeta} from './actions';
import {joinTracker, metaTracker, updateSubscriptionTracker} from './trackers';

/**
 * The usual phases of opening a room:
 *
 *     closed → loading → joining → open
 *                 ↓       ↕    ↘
 *              failed  awaitingInvite  notMember
 *
 * Every waiting phase has a time limit. From "failed" and "notMember", `openRoom` starts again.
 */
export type RoomPhase =
  'closed' | 'loading' | 'awaitingInvite' | 'joining' | 'open' | 'notMember' | 'failed';

/** For each event, maps the current phase to the next. Phases without an entry ignore the event. */
const TRANSITIONS = {
  load: {
    closed: 'loading',
    open: 'loading',
    notMember: 'loading',
    failed: 'loading',
    joining: 'loading',
    awaitingInvite: 'loading',
  },
  loaded: {loading: 'joining'},
  loadFailed: {loading: 'failed'},
  awaitInvite: {joining: 'awaitingInvite'},
  join: {awaitingInvite: 'joining'},
  joined: {joining: 'open', awaitingInvite: 'open', notMember: 'open'},
  joinRejected: {joining: 'notMember'},
  joinFailed: {joining: 'failed'},
  removed: {
    loading: 'notMember',
    open: 'notMember',
    joining: 'notMember',
    failed: 'notMember',
  },
  left: {
    open: 'closed',
    joining: 'closed',
    awaitingInvite: 'closed',
    notMember: 'closed',
    failed: 'closed',
  },
} satisfies Records<Partial<Record<RoomPhase, RoomPhase>>>;

type RoomPhases = Records<RoomPhase>;

/** Creates a handler that moves a room to the next phase after an event. */
const createTransition =
  <P>(
    event: keyof typeof TRANSITIONS,
    getId: (payload: P) => string | undefined,
  ): Handler<RoomPhases> =>
  (state, {payload}: WithPayload<P>) => {
    const channelId = getId(payload);
    const phase = getOwn(state, channelId) ?? 'closed';
    const nextPhase = getOwn<RoomPhase>(TRANSITIONS[event], phase);
    return channelId && nextPhase ? {...state, [channelId]: nextPhase} : state;
  };

const getChannelId = ({channelId}: WithChannelId) => channelId;
const getRequestedChannelId = ({request}: {request: WithChannelId}) => request.channelId;

/** The phase of each room that was opened, by channel id. */
export const roomOpenings = makeReducer<RoomPhases>(makeEmptyObject, {
  [metaTracker.actionTypes.REQUEST]: createTransition('load', getChannelId),
  [metaTracker.actionTypes.SUCCESS]: createTransition('loaded', getRequestedChannelId),
  [metaTracker.actionTypes.FAILURE]: createTransition('loadFailed', getRequestedChannelId),
  [awaitInvite.type]: createTransition('awaitInvite', (channelId: string) => channelId),
  [joinTracker.actionTypes.REQUEST]: createTransition('join', getChannelId),
  [joinTracker.actionTypes.SUCCESS]: createTransition('joined', getRequestedChannelId),
  [joinTracker.actionTypes.FAILURE]: createTransition('joinFailed', getRequestedChannelId),
  [updateSubscriptionTracker.actionTypes.REQUEST]: createTransition('join', getChannelId),
  [updateSubscriptionTracker.actionTypes.SUCCESS]: createTransition(
    'joined',
    getRequestedChannelId,
  ),
  [alreadySubscribed.type]: createTransition('joined', getChannelId),
  [errorAction.type]: (state, action) => {
    const isFailure = isRoomServiceUnavailable(action.payload) || isRoomNotFound(action.payload);
    const event = isFailure ? 'joinFailed' : 'joinRejected';
    return createTransition(event, getRefusingRoomId)(state, action);
  },
  [removeMeta.type]: createTransition('removed', getChannelId),
  [leaveChannel.type]: createTransition('left', getChannelId),
  [rejoinRoom.type]: createTransition('left', getChannelId),
  // A reconnect closes all rooms except those that are "loading". These rooms wait for metadata,
  // which is loaded over REST and doesn't depend on this connection.
  [RECONNECTED]: state =>
    Object.fromEntries(Object.entries(state).filter(([, phase]) => phase === 'loading')),
});
