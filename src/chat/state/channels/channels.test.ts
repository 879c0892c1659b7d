/*
 * Runs channel actions and thunks against a real chat store and checks the outcome through its
 * state, its selectors and the frames it sends. The tests cover how rooms get registered and
 * counted, how blocking or archiving removes a conversation, and how the chat list is searched by
 * name.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {teamUpdated} from '#/teams/data/events';
import {getUserTeams} from '#/teams/data/requests';
import {FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS} from '#/tournaments/data/memberships/legacyRequests';
import {blockEntity} from '#/users/data/blocks/requests';
import {createChatStore} from '../../../../tests/chatStore';
import * as actions from './actions';
import {selectGroupChatChannelIds} from './selectors';
import {makeSelectSidebarChannelIdsByNameQuery} from './sidebarChannels';
import {receiveConversationList, setupChannel} from './thunks';
import {archiveConversationTracker} from './trackers';

jest.useFakeTimers();

test('registers the rooms of memberships and the lobby, and requests each counter once', () => {
  const {dispatch, getState, frames} = createChatStore();
  const hubMemberships = {h: {competition: {guid: 'h'}}};
  dispatch(actions.fetchHubMembershipsSuccess({entities: {hubMemberships}, result: 'me'}));
  dispatch({
    type: FETCH_USER_CHAMPIONSHIP_MEMBERSHIPS_SUCCESS,
    payload: {entities: {championshipMemberships: {m: {championship: 'c'}}}},
  });
  dispatch(actions.addLobbyV4Channel({id: 'l'}));
  // The championship's room id comes from the membership's `championship` field, "c", and not from
  // its key, "m".
  const rooms = ['hub-h-general', 'championship-c-general', 'lobby-l-general'];
  expect(selectGroupChatChannelIds(getState())).toEqual(rooms);

  // The hub is already registered at this point, so the list adds only "ann".
  dispatch(receiveConversationList([{jid: 'hub-h-general@rooms.test'}, {jid: 'ann@chat.test'}]));
  const [counters = '', ...joins] = frames;
  // One frame requests all four counters. The hub appears once, although both its membership and
  // the list contain it.
  expect([...counters.matchAll(/name='(.*?)'/g)].map(([, id]) => id)).toEqual([...rooms, 'ann']);
  // Only the three rooms get a presence frame, because "ann" is a one-to-one chat.
  expect(joins).toEqual(rooms.map(() => expect.stringContaining('<presence_updates />')));
});

test.each<[string, UnknownAction]>([
  ['a block event from the server', actions.entityBlockedAction({entityId: 'ann'})],
  [
    'blocking a user on this device',
    blockEntity.success('id', {} as never, {entityId: 'ann'} as never),
  ],
  [
    'archiving a conversation',
    archiveConversationTracker.actions.success({request: {channelId: 'ann'}}),
  ],
])('%s removes and closes the conversation', (_, action) => {
  const {dispatch, getState} = createChatStore();
  for (const channelId of ['ann', 'bob']) dispatch(setupChannel({channelId, channelType: 'USER'}));
  // The conversation must be open first, or the null below would prove nothing.
  dispatch(actions.setActiveChannel('ann'));
  dispatch(action);
  expect([Object.keys(getState().channels), getState().activeChannels]).toEqual([['bob'], null]);
});

test("finds a team's room by the team's name, even after a rename", () => {
  const {dispatch, getState} = createChatStore();
  dispatch(setupChannel({channelId: 'ann', channelType: 'USER'}));
  dispatch(setupChannel({channelId: 'team-t', channelType: 'TEAM'}));
  dispatch(getUserTeams.success('id', [{guid: 't', name: 'Night Owls'}] as never, {userId: 'me'}));
  // The same selector instance serves all searches, so the last one also shows that a rename isn't
  // hidden by a remembered result.
  const search = makeSelectSidebarChannelIdsByNameQuery();
  expect(search(getState(), {query: 'OWL'})).toEqual(['team-t']);
  // A blank query matches every channel in the chat list.
  expect(search(getState(), {query: '  '})).toEqual(['ann', 'team-t']);
  const payload = {guid: 't', name: 'Early Birds'};
  dispatch({type: teamUpdated.dataActionType, payload, meta: {teamId: 't'}});
  expect(search(getState(), {query: 'bird'})).toEqual(['team-t']);
});
