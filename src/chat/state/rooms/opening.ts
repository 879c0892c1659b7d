/*
 * Records for each channel how far the opening of its room has come. Actions of the trackers,
 * server errors and room events are translated to events of one transition table, which alone
 * decides the next phase. `on` builds each of these handlers from an event and a function that
 * finds the channel id in the payload. An event that the table doesn't list for the current phase
 * changes nothing, so a late or repeated answer can't move a room backwards by accident.
 */
import {getOwn} from '#/core/records';
import {
  type Handler,
  makeEmptyObject,
  makeReducer,
  type Records,
} from '#/core/store/recordStoreHelpers';
import {leaveChannel} from '../channels/actions';
import {RECONNECTED} from '../connectionState';
import {errorAction, getRefusingRoomId, isRoomNotFound, isUnserved} from '../errors';
import type {WithChannelId} from '../ids';
import type {WithPayload} from '../sliceHandlers';
import {alreadySubscribed, awaitInvite, rejoinRoom, removeMeta} from './actions';
import {metaTracker, subscribeTracker, updateSubscriptionTracker} from './trackers';

/**
 * How far the opening of a room has come:
 *
 *     closed → loading → joining → open
 *                 ↓       ↕    ↘
 *              failed  awaitingInvite  notMember
 *
 * Every wait has a time limit, and `setupChannel` starts anew from "failed" and "notMember".
 */
export type RoomPhase =
  'closed' | 'loading' | 'awaitingInvite' | 'joining' | 'open' | 'notMember' | 'failed';

/** What each event makes of each phase. It means nothing in a phase that it doesn't name. */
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
  refused: {joining: 'notMember'},
  unanswered: {joining: 'failed'},
  removed: {open: 'notMember', joining: 'notMember', failed: 'notMember'},
  left: {
    open: 'closed',
    joining: 'closed',
    awaitingInvite: 'closed',
    notMember: 'closed',
    failed: 'closed',
  },
} satisfies Records<Partial<Record<RoomPhase, RoomPhase>>>;

/**
 * Keyed by channel id. A channel without an entry counts as closed.
 */
type Openings = Records<RoomPhase>;

const on =
  <P>(
    event: keyof typeof TRANSITIONS,
    roomOf: (payload: P) => string | undefined,
  ): Handler<Openings> =>
  (state, {payload}: WithPayload<P>) => {
    const channelId = roomOf(payload);
    // For example, "load" for a channel without an entry goes from "closed" to "loading", while
    // "loaded" for an open room finds no next phase.
    const next = getOwn<RoomPhase>(TRANSITIONS[event], getOwn(state, channelId) ?? 'closed');
    // Returning the same object for an ignored event keeps references to the state equal.
    return channelId && next ? {...state, [channelId]: next} : state;
  };

/**
 * For payloads that hold the channel id themselves, such as those of request actions.
 */
const named = ({channelId}: WithChannelId) => channelId;
/**
 * For success and failure actions, which carry the id inside the request they answer.
 */
const asked = ({request}: {request: WithChannelId}) => request.channelId;

export const roomOpenings = makeReducer<Openings>(makeEmptyObject, {
  [metaTracker.actionTypes.REQUEST]: on('load', named),
  [metaTracker.actionTypes.SUCCESS]: on('loaded', asked),
  [metaTracker.actionTypes.FAILURE]: on('loadFailed', asked),
  [awaitInvite.type]: on('awaitInvite', (channelId: string) => channelId),
  [subscribeTracker.actionTypes.REQUEST]: on('join', named),
  [subscribeTracker.actionTypes.SUCCESS]: on('joined', asked),
  [subscribeTracker.actionTypes.FAILURE]: on('unanswered', asked),
  [updateSubscriptionTracker.actionTypes.REQUEST]: on('join', named),
  [updateSubscriptionTracker.actionTypes.SUCCESS]: on('joined', asked),
  [alreadySubscribed.type]: on('joined', named),
  // An error that counts as an answer makes a joining room "notMember". If the room is unserved or
  // not found, it becomes "failed" instead. Errors for rooms in other phases are ignored, because
  // both events are listed only for "joining".
  [errorAction.type]: (state, action) => {
    const isAnswered = !isUnserved(action.payload) && !isRoomNotFound(action.payload);
    return on(isAnswered ? 'refused' : 'unanswered', getRefusingRoomId)(state, action);
  },
  [removeMeta.type]: on('removed', named),
  [leaveChannel.type]: on('left', named),
  [rejoinRoom.type]: on('left', named),
  // Only a call for metadata outlives the stream.
  [RECONNECTED]: state =>
    Object.fromEntries(Object.entries(state).filter(([, phase]) => phase === 'loading')),
});
