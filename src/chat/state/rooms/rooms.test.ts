/*
 * Tests the life of a room on a chat store, with REST answers taken from `metaResponse` and sent
 * stanzas read from `frames`. The tests open the room through thunks and then play the server's
 * part themselves, by dispatching join confirmations, errors and presences. Timers are fake, so
 * time limits and retries happen only when a test advances the clock. Each test starts with a new
 * store and new recordings.
 */
import {AxiosError} from 'axios';
import zelvanApi from '#/core/rest/zelvanApi';
import {endSession} from '#/core/store/session';
import {CURRENT_USER_ID, createChatStore, mockChatApi} from '../../../../tests/chatStore';
import {hideChannel, setupChannel} from '../channels/thunks';
import {reconnectedAction} from '../connectionState';
import {errorAction} from '../errors';
import {RESPONSE_TIMEOUT_MS} from '../timers';
import {awaitInvite, batchPresenceUpdate} from './actions';
import {selectUserChannelPermissions} from './permissions';
import {joined, left, rawGroupChatPresenceToPresencePayload} from './presences';
import {memberRole} from './records';
import {selectRoomPhase} from './selectors';
import {openRoom, removeRoom, subscribe} from './thunks';
import {joinTracker, updateSubscriptionTracker} from './trackers';
import type {MetaResponse, RoomPresence, SubscriptionLevel} from './types';

jest.useFakeTimers();

const channelId = 'hub-1-general';
const room = {channelId, channelType: 'HUB'} as const;
const makeRecordId = (key: string) => `${channelId}_${key}`;

/**
 * Covers the special cases of the member list: "hidden" ranks highest but isn't visible, "unknown"
 * has no role record, bob has no roles, and bot has no vCard and is absent from the expected
 * lists.
 */
const META: MetaResponse = {
  info: {n: 'Hub', m: {bob: {e: 5, b: 'ann'}}},
  room_meta: {
    roles: {
      member: memberRole,
      hidden: {id: 'hidden', ranking: 1, permissions: ['chat_mnt_here']},
      admin: {id: 'admin', name: 'Admin', ranking: 10, visibleOnChat: true},
    },
  },
  members: [
    {u: CURRENT_USER_ID, o: true, m: {roles: ['hidden', 'unknown']}, v: {n: 'Me'}},
    {u: 'ann', m: {roles: ['admin']}, v: {n: 'Ann'}},
    {u: 'bob', o: true, v: {n: 'Bob', d: 'dnd', h: 'chat'}},
    {u: 'bot', o: true},
  ],
};

const PRODUCTS = [
  {
    productNumber: {productId: 'gold'},
    entityDetails: {entityId: {id: 'org'}},
    emojis: ['gold_smile.png'],
  },
];

let {dispatch, getState, frames} = createChatStore();
let metaResponse: unknown;
let calls: string[];

beforeEach(() => {
  // Timers that the previous test left pending would otherwise fire during the next one.
  jest.clearAllTimers();
  ({dispatch, getState, frames} = createChatStore());
  metaResponse = META;
  // The response is passed as a function, so a test can change `metaResponse` later and the next
  // request sees the new value.
  calls = mockChatApi(() => metaResponse);
});

const phase = () => selectRoomPhase(getState(), room);

/**
 * The default role is always appended, so a presence without explicit roles still has one. For an
 * offline user the presence record is left out rather than set to false.
 */
const presence = (userId: string, isOnline: boolean, ...roles: string[]): RoomPresence => ({
  result: makeRecordId(userId),
  entities: {
    members: {
      [makeRecordId(userId)]: {channelId, userId, roles: [...roles, 'member'].map(makeRecordId)},
    },
    channelMemberIds: {channelId, userId},
    ...(isOnline && {groupChatPresences: {[makeRecordId(userId)]: true}}),
  },
});

/**
 * Plays the server's answer to a join. The reducers find the room through `request`, and the level
 * ends up in the subscriptions slice.
 */
function confirmJoin(level: SubscriptionLevel = 'ALL') {
  const {result, entities} = presence(CURRENT_USER_ID, true, 'hidden');
  const subscriptions = {[channelId]: level};
  dispatch(
    joinTracker.actions.success({
      result,
      entities: {...entities, subscriptions},
      request: room,
    }),
  );
}

/**
 * Advancing by zero milliseconds lets the mocked metadata response be processed. The join itself
 * stays unanswered until a test confirms it.
 */
async function open() {
  dispatch(setupChannel({...room, isActivation: true}));
  await jest.advanceTimersByTimeAsync(0);
}

describe('opening a room', () => {
  test('loads a room once and joins it, and repeats both after a reconnect', async () => {
    // The reconnect at the end of round 1 drops the open room, so round 2 must start from "closed"
    // again.
    for (const round of [1, 2]) {
      expect(phase()).toBe('closed');
      dispatch(setupChannel({...room, isActivation: true}));
      expect(phase()).toBe('loading');
      // This second attempt comes while the metadata is still loading and must not send another
      // request, as the call count below verifies.
      await open();
      expect(phase()).toBe('joining');
      confirmJoin();
      // Opening a room that is already open must neither load nor join it again, so both counts
      // still equal the round.
      await open();
      expect([phase(), calls.length, frames.length]).toEqual(['open', round, round]);
      dispatch(reconnectedAction());
    }
    expect(frames[0]).toBe(
      "<presence from='me@chat.test/phone' to='hub-1-general@rooms.test/me' xmlns='jabber:client'>" +
        "<x xmlns='http://jabber.org/protocol/muc'><history maxstanzas='0'/></x>" +
        '<unsubscribe><initial_presences /></unsubscribe><priority>10</priority></presence>',
    );
  });

  test('allows another attempt after a failed request or a join without a response', async () => {
    metaResponse = 404;
    await open();
    expect([phase(), getState().metaRequests.errors]).toEqual(['failed', {[channelId]: 'no'}]);
    metaResponse = META;
    await open();
    // Nobody confirms the join, so it runs into its time limit and the room goes from "joining" to
    // "failed".
    jest.advanceTimersByTime(RESPONSE_TIMEOUT_MS);
    expect(phase()).toBe('failed');
    await open();
    // The "failed" phase ignores a confirmed join, so reaching "open" shows that the new attempt
    // had left that phase.
    confirmJoin();
    expect(phase()).toBe('open');
  });

  test('waits for an invitation if the user is not a member, and accepts a rejection by the room', async () => {
    metaResponse = {};
    await open();
    // Only a room in phase "joining" can start to wait for an invitation, so the expected phase
    // also shows that the empty metadata counted as loaded. No frame may be sent yet.
    dispatch(awaitInvite(channelId));
    expect([phase(), frames]).toEqual(['awaitingInvite', []]);
    // Moves the room back to "joining", the only phase in which a rejection has an effect.
    dispatch(subscribe({...room, level: 'ALL'}));
    const data = {asJson: {_from: `${channelId}@rooms.test/me`}};
    dispatch(
      errorAction({errorId: '', errorType: 'PRESENCE_ERROR', timestamp: 0, message: '', data}),
    );
    // The time limit of the rejected join passes here. "notMember" ignores a failed join, so the
    // phase must not change to "failed".
    jest.advanceTimersByTime(RESPONSE_TIMEOUT_MS);
    expect(phase()).toBe('notMember');
  });

  test('treats a missing room as a failure, and ends the membership only when the room is removed', async () => {
    await open();
    // The `item-not-found` entry is what turns the same presence error from a rejection into a
    // failure.
    const data = {asJson: {_from: `${channelId}@rooms.test/me`, error: {'item-not-found': ''}}};
    dispatch(
      errorAction({errorId: '', errorType: 'PRESENCE_ERROR', timestamp: 0, message: '', data}),
    );
    expect(phase()).toBe('failed');
    dispatch(removeRoom(room));
    expect(phase()).toBe('notMember');
  });

  test('tells users who were removed while the room was loading that they are not members', async () => {
    metaResponse = 404;
    dispatch(setupChannel({...room, isActivation: true}));
    // The removal moves the room from "loading" to "notMember". The 404 that arrives afterwards is
    // ignored, because a failed load only affects rooms that are still loading.
    dispatch(removeRoom(room));
    await jest.advanceTimersByTimeAsync(0);
    expect(phase()).toBe('notMember');
  });

  test('updates the subscription of a room that was joined in the background', async () => {
    // The room was never opened, so its phase stays "closed", but its level is stored as SOME.
    // Opening it then only has to raise the level to ALL.
    confirmJoin('SOME');
    await open();
    expect(frames[0]).toContain('<subscribe><presence_updates /></subscribe>');
    dispatch(reconnectedAction());
    // The update was never answered. Its request must not outlive the connection on which it was
    // sent.
    expect(updateSubscriptionTracker.selectRequest(getState(), room)).toBeUndefined();
    confirmJoin();
    await open();
    // The single frame is the update from before the reconnect. The room already has level ALL, so
    // opening it sends nothing more.
    expect([phase(), frames.length]).toEqual(['open', 1]);
  });

  test('joins a room again after the user has left it', async () => {
    await open();
    confirmJoin();
    dispatch(hideChannel(room));
    await open();
    // The three frames are the join, the departure and the new join.
    expect(frames.map(frame => frame.includes("type='unavailable'"))).toEqual([false, true, false]);
  });

  test("requests an organizer's emoji with growing delays until they are loaded", async () => {
    let isServiceAvailable = false;
    const sent: string[] = [];
    zelvanApi.setAdapter(async config => {
      // Recorded before the outcome is decided, so refused attempts count too.
      sent.push(`${config.url}`);
      const response = {data: {payload: PRODUCTS}, statusText: '', headers: {}, config};
      if (isServiceAvailable) return {...response, status: 200};
      throw new AxiosError('Refused', 'ERR_BAD_REQUEST', config, {}, {...response, status: 403});
    });
    metaResponse = {...META, room_meta: {...META.room_meta, organizer_id: 'org'}};
    await open();
    await jest.advanceTimersByTimeAsync(3_600_000);
    // The bounds check the growing delays: fewer than 20 requests in an hour means more than three
    // minutes between them on average.
    expect(sent.length).toBeGreaterThan(5);
    expect(sent.length).toBeLessThan(20);
    isServiceAvailable = true;
    // Twenty minutes must be enough for the next retry to come due, even after an hour of growing
    // delays.
    await jest.advanceTimersByTimeAsync(1_200_000);
    expect(getState().products).toMatchObject({gold: {emojis: ['gold_smile.png']}});
    const count = sent.length;
    await jest.advanceTimersByTimeAsync(3_600_000);
    expect(sent.length).toBe(count);
  });

  test('encodes the room id in the path, and ignores a response after a sign-out', async () => {
    // Unencoded, the slash and the question mark in this id would change the path and start a
    // query.
    const opening = dispatch(openRoom({...room, channelId: '../x?y'}));
    // The session ends while the request is pending. Awaiting the opening gives the late response
    // its chance to write members, which must stay empty.
    endSession();
    await opening;
    expect([calls, getState().members]).toEqual([['get /v4/meta/..%2Fx%3Fy'], {}]);
  });
});

describe('members of a room', () => {
  // Renders the groups in metadata order, for example as "online: me,bob". Unused groups are
  // skipped, and the channel prefix is cut from the member ids.
  const getVisibleGroups = () => {
    const {meta, channelGroups} = getState();
    return meta[channelId]?.channelGroups
      .filter(id => !channelGroups[id]?.isUnused)
      .map(id => `${channelGroups[id]?.title}: ${channelGroups[id]?.members}`)
      .join(' | ')
      .replaceAll(makeRecordId(''), '');
  };
  const batch = (connected: RoomPresence[], disconnected: RoomPresence[]) => {
    // The highest role is worked out before the dispatch, because the reducers expect it in the
    // payload.
    const addHighestRole = (roomPresence: RoomPresence) =>
      rawGroupChatPresenceToPresencePayload(roomPresence, getState);
    dispatch(
      batchPresenceUpdate({
        connected: connected.map(addHighestRole),
        disconnected: disconnected.map(addHighestRole),
      }),
    );
  };

  test('keeps each member in exactly one group of the member list', async () => {
    // Ignored, because the metadata isn't loaded yet. The user "early" must not show up in any
    // list below.
    dispatch(joined(presence('early', true)));
    await open();
    // The current user's "hidden" role isn't visible and "unknown" doesn't exist, so the default
    // role applies and the user is listed under "online".
    expect(getVisibleGroups()).toBe('online: me,bob | offline: ann');
    batch(
      [presence('ann', true, 'admin'), presence(CURRENT_USER_ID, true)],
      [presence('bob', false)],
    );
    expect(getVisibleGroups()).toBe('Admin: ann | online: me | offline: bob');
    // Joining twice must not list the member twice.
    for (let i = 0; i < 2; i++) dispatch(joined(presence('cy', false)));
    expect(getState().groupChatPresences[makeRecordId('cy')]).toBeFalsy();
    // Ann has lost her admin role, but must still be removed from the admins' group.
    batch([], [presence('ann', false)]);
    dispatch(left(presence('bob', false)));
    // The admins' group stays in the list after its last member has gone.
    expect(getVisibleGroups()).toBe('Admin:  | online: me | offline: cy,ann');
    expect(getState().channelMemberIds[channelId]).toEqual([CURRENT_USER_ID, 'ann', 'cy']);
  });

  test('loads permissions, vCards and mutes with the metadata, and removes the data of a left room', async () => {
    const before = getState();
    await open();
    confirmJoin();
    // Roles that are invisible in the member list still grant their permissions.
    expect(selectUserChannelPermissions(getState(), {channelId, userId: CURRENT_USER_ID})).toEqual([
      'chat_mnt_here',
    ]);
    expect(getState().vCards.bob).toEqual({n: 'Bob', h: 'dnd'});
    expect(getState().mutedUsers).toEqual({[makeRecordId('bob')]: {expire: 5, by: 'ann'}});

    dispatch(removeRoom(room));
    // These slices may keep data after the removal, so their earlier values are filled in below.
    // Everything else must return to its state before the opening, apart from the phase.
    const {vCards, metaRequests, subscribeRequests} = before;
    expect({...getState(), vCards, metaRequests, subscribeRequests}).toEqual({
      ...before,
      roomOpenings: {[channelId]: 'notMember'},
    });
  });

  test('clears only those slices after a reconnect that events keep up to date', async () => {
    await open();
    confirmJoin();
    const before = getState();
    dispatch(reconnectedAction());
    // Comparing the serialized slices ignores those that were rebuilt with equal content.
    const changed = Object.entries(getState())
      .filter(([name, slice]) => JSON.stringify(slice) !== JSON.stringify(before[name as 'meta']))
      .map(([name]) => name);
    // `meta`, `roles` and `mutedUsers` aren't listed, so they must survive the reconnect.
    expect(changed.sort().join(' ')).toBe(
      'channelGroups channelMemberIds channelProductIds channelUserIds groupChatInfos groupChatPresences ' +
        'members metaRequests roomOpenings socketConnection subscribeRequests subscriptions',
    );
  });
});
