/*
 * Checks the chat screen from the outside: tests render it with a store, dispatch the actions that
 * the server, the device or the user would cause, and then look at the screen, the store or the
 * recorded requests. `renderInApp` supplies the store and the list of dispatched actions, and
 * `mockChatApi` supplies the answers to requests and records the calls. Time matters in many
 * places, so tests switch to fake timers and must switch back at their end. The pure functions for
 * room views, mentions and permissions are tested directly, without rendering.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {FlashList, type FlashListRef} from '@shopify/flash-list';
import {act, fireEvent, screen, waitFor} from '@testing-library/react-native';
import type {RefObject} from 'react';
import {AccessibilityInfo} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import {ChatConnection} from '#/chat/connection/ChatConnection';
import {
  findBestMention,
  makeSelectChannelMentionsByQuery,
} from '#/chat/screens/composer/mentionOptions';
import {ChatDrawer} from '#/chat/screens/drawer/ChatDrawer';
import {selectCanDeleteMessage, selectCanUseEmbeds} from '#/chat/screens/rows/selectors';
import {connectedAction, reconnectedAction, scheduledReconnect} from '#/chat/state/connectionState';
import {type ChatError, errorAction} from '#/chat/state/errors';
import {
  clearHistory,
  moreMessagesFailureAction,
  moreMessagesRequestAction,
  receiveHistoryMessagesAction,
} from '#/chat/state/history/actions';
import {
  chatMessageFailedAction,
  chatMessageSentAction,
  localMessageDeleteAction,
  receiveMessageAction,
  setMessageDraft,
} from '#/chat/state/messages/actions';
import type {Message} from '#/chat/state/messages/types';
import {receiveInvite} from '#/chat/state/rooms/actions';
import type {RoomPhase} from '#/chat/state/rooms/roomOpenings';
import {selectRoomPhase} from '#/chat/state/rooms/selectors';
import {joinTracker} from '#/chat/state/rooms/trackers';
import {receiveComposingAction} from '#/chat/state/typing/actions';
import {fetchVCardsSuccess} from '#/chat/state/vCards/actions';
import {appStateActive} from '#/core/device/appState';
import {saveOpenForms} from '#/core/memory/drafts';
import zelvanApi from '#/core/rest/zelvanApi';
import {appState} from '#/platform/appState';
import {blockEntity, unblockEntity} from '#/users/data/blocks/requests';
import {createMessage, getArchiveId, mockChatApi} from '../../../../tests/chatStore';
import {renderInApp} from '../../../../tests/renderInApp';
import {Channel} from './Channel';
import {ChannelHeader} from './ChannelHeader';
import {MessagesScreen} from './MessagesScreen';
import {type ChannelView, chooseRoomView} from './useChannel';

// Babel moves this call above the imports, so modules that import `randomId` already receive the
// fixed version when they are loaded.
jest.mock('#/platform/random', () => ({randomId: () => 'an id'}));

/** Also advances to the next frame, because received messages are only rendered then. */
const actWithinFrame = (write: () => unknown) =>
  act(() => {
    write();
    // A frame at 60 Hz lasts about 16.7 ms, so 17 is the first whole number of milliseconds that
    // passes it. This needs fake timers, which the calling test must have enabled.
    jest.advanceTimersByTime(17);
  });

// The third column is the view shown before, and the fourth is the expected one. The previous view
// matters because the same phase can mean different things: "failed" for a non-member gives
// "notMember" after "loading", but leaves a room that is already "shown" on screen. Of the phases
// tested after "shown", just "notMember" takes the room away.
test.each<[RoomPhase, isMember: boolean | undefined, last: ChannelView, ChannelView]>([
  ['closed', false, 'loading', 'loading'],
  // The list of members may be left from an earlier attempt, in which the room rejected the player.
  ['loading', false, 'loading', 'loading'],
  ['failed', undefined, 'loading', 'failed'],
  ['failed', true, 'loading', 'failed'],
  ['failed', false, 'loading', 'notMember'],
  ['joining', false, 'loading', 'loading'],
  ['awaitingInvite', false, 'loading', 'loading'],
  ['notMember', false, 'shown', 'notMember'],
  ['joining', true, 'loading', 'shown'],
  ['open', false, 'loading', 'shown'],
  // A reconnect has cleared the list of members, but the room must stay on screen.
  ['closed', false, 'shown', 'shown'],
  ['loading', false, 'shown', 'shown'],
  ['failed', false, 'shown', 'shown'],
  // Automatic retries must not hide the error.
  ['closed', false, 'failed', 'failed'],
  ['loading', false, 'failed', 'failed'],
  ['joining', false, 'failed', 'failed'],
  ['joining', true, 'failed', 'shown'],
])(
  'shows phase "%s" (member: %s) after the view "%s" as "%s"',
  (phase, isMember, previousView, view) => {
    expect(chooseRoomView({phase, isMember, previousView})).toBe(view);
  },
);

describe('in a room with roles', () => {
  const names = ['me', 'Hera', 'ann', 'bob', 'Sherman', 'cy', 'di'];
  // Builds the smallest state that the selectors need. The given permissions belong to "me"
  // through the role "mine". "ann" has a role that doesn't exist, which must be ignored, and one
  // that allows embeds. The other users have no entry in `members`, so they have no roles at all.
  const room = (mine: string[]) =>
    ({
      session: {guid: 'me'},
      channels: {hub: {channelId: 'hub', channelType: 'HUB'}},
      roles: {mine: {permissions: mine}, embeds: {permissions: ['chat_use_embeds']}},
      members: {hub_me: {roles: ['mine']}, hub_ann: {roles: ['gone', 'embeds']}},
      channelUserIds: {hub: names},
      vCards: Object.fromEntries(names.map(n => [n, {n}])),
    }) as unknown as RootState;
  const groups = ['chat_mnt_here', 'chat_mnt_everyone'];

  test.each([
    ['@', groups, '@ann @Hera @me @here @everyone'],
    ['@', [], '@Sherman @bob @ann @Hera @me'],
    ['@HER', groups, '@Sherman @Hera @here'],
    ['@heres', groups, ''],
  ])('for %s and the permissions %j, suggests %j', (query, rights, expected) => {
    const select = makeSelectChannelMentionsByQuery();
    const options = select(room(rights), {query, channelId: 'hub', userId: 'me'});
    expect(options.map(({value}) => value).join(' ')).toBe(expected);
  });

  test.each([
    ['@SH', '@Sherman'],
    ['@her', '@here'],
    // Nobody has chosen a mention yet.
    ['@', undefined],
    // An emoji must not replace ":)".
    [':)', undefined],
    ['ann', undefined],
    ['@ann!', undefined],
    // These mentions are already complete, although other names contain them, too.
    ['@me', undefined],
    ['@di', undefined],
    ['@here', undefined],
  ])('for %s, finds the best mention %s', (query, expected) => {
    const mention = findBestMention(room(groups), {query, channelId: 'hub', userId: 'me'});
    expect(mention?.value).toBe(expected);
  });

  test("checks the user's permission to delete messages and the author's permission for link previews", () => {
    // The viewer is "me" in these checks, and `from` is the author. A `channelId` that equals a
    // user's id stands for the one-to-one chat with this user.
    const by = (from: string, channelId = 'hub') => createMessage(1, {from, channelId});
    const moderated = room(['chat_msg_delete_any']);
    // Without any permission, users can still delete their own messages, but not those of others.
    expect(['me', 'ann'].map(id => selectCanDeleteMessage(room([]), by(id)))).toEqual([
      true,
      false,
    ]);
    expect(selectCanDeleteMessage(moderated, by('ann'))).toBe(true);
    // The permission to delete any message comes from a role in the hub, so it has no effect in a
    // one-to-one chat.
    expect(selectCanDeleteMessage(moderated, by('ann', 'ann'))).toBe(false);
    // Embeds depend on the roles of the author, not of the viewer. "ann" may use them through her
    // second role, while "bob" may not in the hub. In the one-to-one chat below, no role is
    // needed.
    expect(['ann', 'bob'].map(id => selectCanUseEmbeds(moderated, by(id)))).toEqual([true, false]);
    expect(selectCanUseEmbeds(moderated, by('bob', 'bob'))).toBe(true);
  });
});

describe('the composer', () => {
  const chatWith = (id: string) => <Channel channelId={id} channelType="USER" shouldMarkAsRead />;
  const state = {
    session: {guid: 'me'},
    owner: {guid: 'me'},
    vCards: {ann: {n: 'Ann'}, bob: {n: 'Bob'}},
  };
  const field = () => screen.getByPlaceholderText(/^Message /);
  // After a press on "Send", the composer briefly accepts a last correction of the text. Tests
  // that go on typing must let this time pass first, because the next text could otherwise be
  // taken for a correction of the message that is being sent.
  const waitForAutocorrection = () => act(() => jest.advanceTimersByTime(20));

  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  test('sends a typing notification at most every ten seconds, and none after the message', () => {
    const {actions} = renderInApp(chatWith('ann'), {state} as never);
    const notices = () => actions.filter(({type}) => type === 'SEND_COMPOSING').length;
    fireEvent.changeText(field(), ' ');
    expect(screen.getByRole('button', {name: 'Send'})).toBeDisabled();
    fireEvent.changeText(field(), ' a &lt; b');
    expect(notices()).toBe(1);

    fireEvent.press(screen.getByRole('button', {name: 'Send'}));
    // Waits longer than the ten-second interval, so a notification that was still scheduled when
    // the message was sent would show up here as a second one.
    act(() => jest.advanceTimersByTime(11_000));
    expect(notices()).toBe(1);
    expect(field().props.value).toBe('');
    // The user has typed the entity itself, so it must appear literally and not as "<".
    expect(screen.getByText('a &lt; b')).toBeOnTheScreen();

    // The first notification is more than ten seconds old, so "b" causes the second one at once.
    // "c" follows about 20 ms later and causes none, even though a message was sent in between.
    for (const text of ['b', 'c']) {
      fireEvent.changeText(field(), text);
      fireEvent.press(screen.getByRole('button', {name: 'Send'}));
      waitForAutocorrection();
    }
    expect(notices()).toBe(2);
    fireEvent.changeText(field(), 'd');
    expect(notices()).toBe(2);
    // "d" was typed too early for a notification of its own, but it isn't forgotten: the third one
    // is sent when the interval has passed, because this text is still unsent.
    act(() => jest.advanceTimersByTime(11_000));
    expect(notices()).toBe(3);
  });

  test('ignores an emoji that would exceed the maximum length', () => {
    renderInApp(chatWith('ann'), {state} as never);
    fireEvent.press(screen.getByRole('button', {name: 'Emoji'}));
    // With 1999 characters, the text of the emoji no longer fits, so the field must stay as it is
    // instead of receiving a part of it. The run with 100 characters proves that the press works
    // at all.
    for (const [length, isTaken] of [
      [1999, false],
      [100, true],
    ] as const) {
      fireEvent.changeText(field(), 'a'.repeat(length));
      fireEvent.press(screen.getByLabelText('vantrel meh'));
      expect(field().props.value.length > length).toBe(isTaken);
    }
  });

  // `change` holds the arguments of the block request, and `record` is the server's answer.
  // Together they let a test dispatch the success action directly, without a request. The same
  // pair serves for blocking and unblocking.
  const change = {
    userId: 'me',
    entityId: 'ann',
    entityType: 'user',
    blockType: 'social',
  } as const;
  const record = {blocked: {id: 'ann', type: 'user'}, type: 'social'} as const;

  test('is hidden while the other user is blocked', () => {
    const {store} = renderInApp(chatWith('ann'), {state} as never);
    act(() => void store.dispatch(blockEntity.success('id', record, change)));
    expect(screen.queryByPlaceholderText(/^Message /)).toBeNull();
    expect(screen.getByText('You blocked Ann')).toBeOnTheScreen();
    // Blocking removes the conversation from the store, not just the composer from the screen.
    // Unblocking must therefore register the channel again while the screen stays mounted.
    expect(store.getState().channels).toEqual({});
    act(() => void store.dispatch(unblockEntity.success('id', record, change)));
    expect(field()).toBeOnTheScreen();
    expect(store.getState().channels).toHaveProperty('ann');
  });

  test('returns if the other user was unblocked on another device, but not after an empty response', async () => {
    // The first answer has no content and says nothing about blocks, so the user must stay
    // blocked. The second is a valid, empty list, which means that no block exists any more.
    const bodies = ['', {payload: []}];
    zelvanApi.setAdapter(async config => {
      return {data: bodies.shift(), status: 200, statusText: '', headers: {}, config};
    });
    const {store} = renderInApp(chatWith('ann'), {state} as never);
    act(() => void store.dispatch(blockEntity.success('id', record, change)));
    await act(() => jest.advanceTimersByTimeAsync(1));
    // One remaining body proves that the first request has already been answered. Otherwise, the
    // composer could be hidden merely because no answer had arrived yet.
    expect(bodies).toHaveLength(1);
    expect(screen.queryByPlaceholderText(/^Message /)).toBeNull();
    await act(() => jest.advanceTimersByTimeAsync(10_000));
    expect(field()).toBeOnTheScreen();
  });

  test('keeps a separate draft for each channel', () => {
    const {rerender} = renderInApp(chatWith('ann'), {state} as never);
    fireEvent.changeText(field(), 'for Ann');
    // React keeps the same component instance here, because just the props change. The text in the
    // field must therefore follow the channel id, or the draft for Ann would appear in the chat
    // with Bob.
    rerender(chatWith('bob'));
    expect(field().props.value).toBe('');
    rerender(chatWith('ann'));
    expect(field().props.value).toBe('for Ann');
  });

  test('saves the text immediately if the app might be closed, but not after sending it', () => {
    // The same chat is mounted twice, so two composers share one stored draft. The text that was
    // typed last must win, whichever composer it comes from.
    const {store} = renderInApp(
      <>
        {chatWith('ann')}
        {chatWith('ann')}
      </>,
      {state} as never,
    );
    // No time passes between the dispatch and the read, so the composers must write their texts
    // synchronously. A delayed save would be lost if the app were closed.
    const getSavedDraft = () => {
      act(() => void store.dispatch(saveOpenForms()));
      return store.getState().messageDraft.entities.ann;
    };
    const type = (composer: number, text: string) =>
      fireEvent.changeText(screen.getAllByPlaceholderText(/^Message /).at(composer) as never, text);
    type(0, 'for');
    expect(getSavedDraft()).toBe('for');
    type(1, 'for Ann');
    expect(getSavedDraft()).toBe('for Ann');
    fireEvent.press(screen.getAllByLabelText('Send').at(0) as never);
    waitForAutocorrection();
    // The message was sent from the first composer, while the last text was typed into the second
    // one. Neither may write its text back when the forms are saved again.
    expect(getSavedDraft()).toBe('');
  });

  test('on an iPhone, sends a text whose last word is corrected by the press', () => {
    renderInApp(chatWith('ann'), {state} as never);
    fireEvent.changeText(field(), 'good gane');
    fireEvent.press(screen.getByRole('button', {name: 'Send'}));
    // This change event arrives after the press and carries the corrected word. The message must
    // contain "good game", and the late event must not put the text back into the field.
    fireEvent.changeText(field(), 'good game');
    waitForAutocorrection();
    expect(screen.getByText('good game')).toBeOnTheScreen();
    expect(field().props.value).toBe('');
  });

  test('on an iPhone, sends a message once and keeps no draft if the chat closes right after the press', () => {
    const {store, actions, rerender} = renderInApp(chatWith('ann'), {state} as never);
    fireEvent.changeText(field(), 'bye');
    // One second is enough for the normal, delayed save of the draft. The stored text must exist
    // before the press, so that the test can show that sending clears it.
    act(() => jest.advanceTimersByTime(1000));
    expect(store.getState().messageDraft.entities.ann).toBe('bye');
    fireEvent.press(screen.getByRole('button', {name: 'Send'}));
    // Switches the chat before the short wait for a correction is over. The pending message must
    // still go to Ann, and the timer that runs out afterwards must not send it a second time.
    rerender(chatWith('bob'));
    waitForAutocorrection();
    expect(actions.filter(({type}) => type === chatMessageSentAction.type)).toHaveLength(1);
    expect(store.getState().messageDraft.entities.ann).toBe('');
  });

  test('shows a draft that arrives late, but keeps text that is being typed', () => {
    const {store} = renderInApp(chatWith('ann'), {state} as never);
    const restoreDraft = (draft: string) =>
      act(() => void store.dispatch(setMessageDraft('ann', draft)));
    restoreDraft('old');
    expect(field().props.value).toBe('old');
    fireEvent.changeText(field(), 'new');
    restoreDraft('older');
    expect(field().props.value).toBe('new');
  });

  test('shows the names of up to three users who are typing', () => {
    jest.useFakeTimers();
    const {store} = renderInApp(chatWith('ann'), {state} as never);
    // Each round adds one more typing user to those of the earlier rounds. The state has no vCard
    // for "cy", so this user appears as "Someone". With the fourth user, the names give way to a
    // general sentence.
    const sentences = ['ann', 'bob', 'cy', 'di'].map(from => {
      actWithinFrame(() => store.dispatch(receiveComposingAction({channelId: 'ann', from})));
      return screen.getByTestId('composingMessage').props.children;
    });
    expect(sentences).toEqual([
      'Ann is typing...',
      'Ann and Bob are typing...',
      'Ann, Bob and Someone are typing...',
      'Several people are typing...',
    ]);
    jest.useRealTimers();
  });
});

test('opens the screen without params, and registers no chat in this case', async () => {
  const {store} = renderInApp(<MessagesScreen route={{} as never} />, {
    state: {session: {guid: 'me'}} as never,
  });
  expect(await screen.findByText(/Cannot load chat history/)).toBeTruthy();
  // Without params there is no channel id, so there is nothing under which a chat could be stored.
  expect(store.getState().channels).toEqual({});
});

test("shows no profile button in the header until the user's name is loaded", () => {
  const {store} = renderInApp(<ChannelHeader channelId="ann" />);
  expect(screen.queryByRole('button')).toBeNull();
  // This is a normalized response: the cards are stored by user id, and `result` lists the ids.
  const cards = {entities: {vCards: {ann: {n: 'Ann'}}}, result: ['ann']};
  act(() => void store.dispatch(fetchVCardsSuccess(cards)));
  expect(screen.getByRole('button', {name: 'Ann'})).toBeOnTheScreen();
});

test('tries to join a room once more after each invitation', async () => {
  const calls = mockChatApi(() => ({}));
  const {store} = renderInApp(<Channel channelId="hub-1" channelType="HUB" shouldMarkAsRead />, {
    state: {session: {guid: 'me'}} as never,
  });
  // Has the shape of a parsed stanza, in which "_from" is an attribute. The room is identified by
  // this address. The refusal names no error condition, so it isn't one of the errors for which a
  // join is repeated in the background.
  const data = {asJson: {_from: 'hub-1@rooms.test/me'}};
  const refusal = {errorId: '', errorType: 'PRESENCE_ERROR', timestamp: 0, message: '', data};
  // Each round waits for the attempt to reach the join, refuses it and then sends an invitation,
  // which starts the next round. The number of requests equals the number of rounds, so nothing
  // else has caused an attempt.
  for (const count of [1, 2, 3]) {
    await waitFor(() =>
      expect(selectRoomPhase(store.getState(), {channelId: 'hub-1'})).toBe('joining'),
    );
    await act(async () => void store.dispatch(errorAction(refusal as ChatError)));
    expect(screen.getByText('You are not a room member')).toBeOnTheScreen();
    expect(calls).toHaveLength(count);
    await act(async () => void store.dispatch(receiveInvite('hub-1')));
  }
});

test.each([
  ['does not exist', 'item-not-found', 'You are not a room member', 1],
  // After an outage, the room may still accept players whom it doesn't list, such as guests and new
  // members.
  ['is unavailable', 'service-unavailable', 'Something went wrong.', 2],
])(
  'shows an error to a player who is not listed in a room that %s, and retries only if useful',
  async (_, condition, text, count) => {
    jest.useFakeTimers();
    const calls = mockChatApi(() => ({members: [{u: 'ann'}]}));
    const {store} = renderInApp(<Channel channelId="hub-1" channelType="HUB" shouldMarkAsRead />, {
      state: {session: {guid: 'me'}} as never,
    });
    // Lets the request for the room's data finish. The answer lists only "ann", so the player
    // isn't in the list of members from here on.
    await act(() => jest.advanceTimersByTimeAsync(1));
    // No message yet, because a new room may not list its players at first.
    expect(screen.queryByText(text)).toBeNull();
    // An element without attributes and content is parsed into an empty string, so this is how the
    // server's error condition looks after parsing.
    const data = {asJson: {_from: 'hub-1@rooms.test/me', error: {[condition]: ''}}};
    const refusal = {errorId: '', errorType: 'PRESENCE_ERROR', timestamp: 0, message: '', data};
    await act(async () => void store.dispatch(errorAction(refusal as ChatError)));
    // Leaves enough time for an automatic retry. A missing room must still have had one request
    // after that, while an unavailable room is requested a second time.
    await act(() => jest.advanceTimersByTimeAsync(20_000));
    expect(screen.getByText(text)).toBeOnTheScreen();
    expect(calls).toHaveLength(count);
    jest.useRealTimers();
  },
);

describe('a room that failed to load', () => {
  const AS_MEMBER = {members: [{u: 'me', v: {n: 'Me'}}]};
  const failure = () => screen.queryByText('Something went wrong.');
  const composer = () => screen.queryByPlaceholderText(/^Message/);
  // The mock reads this variable at each request, so a test can change the server's answer between
  // two attempts. A number makes the request fail with this status.
  let answer: unknown;

  // `before` is the phase that the room has in the store before the screen opens. `phase` is a
  // function because the value must be read anew after each step.
  function open(before?: RoomPhase) {
    const calls = mockChatApi(() => answer);
    const {store} = renderInApp(<Channel channelId="hub-1" channelType="HUB" shouldMarkAsRead />, {
      state: {session: {guid: 'me'}, roomOpenings: {'hub-1': before}} as never,
    });
    return {calls, store, phase: () => selectRoomPhase(store.getState(), {channelId: 'hub-1'})};
  }

  test('is loaded again when the app becomes active', async () => {
    answer = 429;
    const {store} = open();
    await waitFor(() => expect(failure()).toBeOnTheScreen());
    answer = AS_MEMBER;
    await act(async () => void store.dispatch(appStateActive()));
    expect(composer()).toBeOnTheScreen();
  });

  test('reconnects the chat at once when a player opens the room or presses "Retry"', async () => {
    // The spy is set on the prototype, because the connection object is created while the app is
    // rendered and can't be reached from here. It must be in place before `open`, which causes the
    // first call.
    const reconnect = jest.spyOn(ChatConnection.prototype, 'forceRetry');
    answer = 404;
    open();
    await waitFor(() => expect(failure()).toBeOnTheScreen());
    expect(reconnect).toHaveBeenCalledTimes(1);
    await act(async () => void fireEvent.press(screen.getByRole('button', {name: 'Retry'})));
    expect(reconnect).toHaveBeenCalledTimes(2);
    reconnect.mockRestore();
  });

  test('opens automatically once it exists, and hides the error only during manual retries', async () => {
    jest.useFakeTimers();
    answer = 404;
    const {calls, phase} = open('failed');
    // The failure comes from an earlier visit. Opening the screen starts a new attempt, so the old
    // error must not flash up before this attempt has failed as well.
    expect(failure()).toBeNull();
    await act(() => jest.advanceTimersByTimeAsync(1));
    expect(failure()).toBeOnTheScreen();
    // The callback isn't asynchronous, so the automatic retry starts, but its answer isn't
    // processed yet. This makes it possible to look at the screen during the "loading" phase, in
    // which the error must stay.
    act(() => jest.advanceTimersByTime(5000));
    expect(phase()).toBe('loading');
    expect(failure()).toBeOnTheScreen();
    await act(() => jest.advanceTimersByTimeAsync(600_000));
    // Retries must become rarer. At one request every five seconds, ten minutes would cause about
    // 120 of them.
    expect(calls.length).toBeLessThan(12);

    fireEvent.press(screen.getByRole('button', {name: 'Retry'}));
    // In contrast to an automatic retry, a press on the button hides the error at once, so that
    // the player sees a reaction. It returns when this attempt fails, too.
    expect(failure()).toBeNull();
    await act(() => jest.advanceTimersByTimeAsync(1));
    expect(failure()).toBeOnTheScreen();
    answer = AS_MEMBER;
    // Nobody presses a button here. An automatic retry must still be scheduled after the failed
    // manual one, and must find the room within two minutes.
    await act(() => jest.advanceTimersByTimeAsync(120_000));
    expect(composer()).toBeOnTheScreen();
    jest.useRealTimers();
  });
});

test('shows errors in an empty chat for a lost connection and a failed page, but not while connecting', () => {
  jest.useFakeTimers();
  const {store} = renderInApp(<Channel channelId="ann" channelType="USER" shouldMarkAsRead />, {
    state: {session: {guid: 'me'}, internetConnection: true} as never,
  });
  const dispatch = (action: UnknownAction) => act(() => void store.dispatch(action));
  const offline = () => screen.queryByText(/^Cannot load chat history/);
  expect(offline()).toBeNull();
  // A scheduled reconnect means that the connection is down and that the app is waiting, unlike
  // the first attempt to connect, during which no error is shown.
  dispatch(scheduledReconnect({nextRetry: Date.now()}));
  expect(offline()).toBeOnTheScreen();

  dispatch(connectedAction());
  // The failure action below carries just the query id. The request must be dispatched first,
  // because it links this id to the channel.
  dispatch(moreMessagesRequestAction({channelId: 'ann', queryId: 'q', howMany: 20}));
  dispatch(moreMessagesFailureAction({queryId: 'q'}));
  expect(offline()).toBeNull();
  expect(screen.getByRole('button', {name: 'Retry'})).toBeOnTheScreen();
  // The new message ends the empty state, but the failed page is still missing above it, so the
  // button must remain.
  actWithinFrame(() => store.dispatch(receiveMessageAction({message: createMessage(1)})));
  expect(screen.getByText('text 1')).toBeOnTheScreen();
  expect(screen.getByRole('button', {name: 'Retry'})).toBeOnTheScreen();
  jest.useRealTimers();
});

test('shows no error in a joined room if its metadata fails to load, and retries in the background', async () => {
  let answer: unknown = {};
  const calls = mockChatApi(() => answer);
  const {store} = renderInApp(<Channel channelId="hub-1" channelType="HUB" shouldMarkAsRead />, {
    state: {session: {guid: 'me'}} as never,
  });
  const dispatch = (action: UnknownAction) => act(async () => void store.dispatch(action));
  // The normalized result of a successful join: the player's own membership and the level of the
  // subscription. `request` tells the tracker which join has succeeded.
  const entry = {
    result: 'hub-1_me',
    entities: {
      members: {},
      channelMemberIds: {channelId: 'hub-1', userId: 'me'},
      subscriptions: {'hub-1': 'ALL' as const},
    },
    request: {channelId: 'hub-1'},
  };
  const join = () => dispatch(joinTracker.actions.success(entry));
  const failure = () => screen.queryByText('Something went wrong.');
  await dispatch(connectedAction());
  await join();
  expect(selectRoomPhase(store.getState(), {channelId: 'hub-1'})).toBe('open');

  jest.useFakeTimers();
  answer = 404;
  // A reconnect makes the room load its metadata again, and this now fails. Until the room is
  // joined again, the error is shown.
  await dispatch(reconnectedAction());
  await act(() => jest.advanceTimersByTimeAsync(1));
  expect(selectRoomPhase(store.getState(), {channelId: 'hub-1'})).toBe('failed');
  expect(failure()).toBeOnTheScreen();
  fireEvent.press(screen.getByRole('button', {name: 'Retry'}));
  expect(screen.getByRole('button', {name: 'Retry'})).toBeBusy();
  // The join succeeds although the metadata is still missing. Messages can be read and written
  // again, so the error must go.
  await join();
  expect(failure()).toBeNull();
  // Empties the recorded array in place, because the mock keeps adding to this same array. The
  // count below then covers just the retries in the background.
  calls.length = 0;
  await act(() => jest.advanceTimersByTimeAsync(16_000));
  expect(calls).toHaveLength(2);
  // The two retries so far have failed. The next one gets a valid answer, and the room moves on
  // from loading to joining without any action by the player.
  answer = {};
  await act(() => jest.advanceTimersByTimeAsync(20_000));
  expect(selectRoomPhase(store.getState(), {channelId: 'hub-1'})).toBe('joining');
  jest.useRealTimers();
});

test('shows no error if only older messages that are still on screen fail to load again', () => {
  jest.useFakeTimers();
  const {store} = renderInApp(<Channel channelId="ann" channelType="USER" shouldMarkAsRead />, {
    state: {session: {guid: 'me'}} as never,
  });
  const dispatch = (action: UnknownAction) => act(() => void store.dispatch(action));
  const query = {channelId: 'ann', queryId: 'q'};
  // Expects the numbers in ascending order, because the first one is taken as the oldest message.
  // A page that starts with message 1 counts as the beginning of the history.
  const receivePage = (...numbers: number[]) => {
    const messages = Object.fromEntries(numbers.map(n => [getArchiveId(n), createMessage(n)]));
    const page = {messages, oldest: createMessage(numbers[0] ?? 0), messageReactions: {}};
    dispatch(receiveHistoryMessagesAction({...query, ...page, isComplete: numbers[0] === 1}));
  };
  const fail = () => {
    const {ref} = screen.UNSAFE_getByType(FlashList).props as {
      ref: RefObject<FlashListRef<object>>;
    };
    // No real layout takes place in the test, so the list is told that its first row is visible.
    // This makes it ask for older messages.
    jest.spyOn(ref.current, 'getFirstVisibleIndex').mockReturnValue(0);
    // The list first notices that the user is near the top, and then requests older messages.
    for (let turn = 0; turn < 2; turn++) act(() => jest.advanceTimersByTime(500));
    // Fails whatever requests are pending at this moment. The ids are taken from the store,
    // because the list has started the requests itself.
    for (const queryId of Object.keys(store.getState().historyRequests.queries))
      dispatch(moreMessagesFailureAction({queryId}));
  };
  dispatch(connectedAction());
  receivePage(1, 2, 3);
  dispatch(reconnectedAction());
  fail();
  // After the reconnect, nothing has been loaded again yet. Newer messages could be missing, so
  // this failure must be visible.
  expect(screen.getByRole('button', {name: 'Retry'})).toBeOnTheScreen();
  // The newest messages are confirmed now, and just message 1 is outstanding. It is still on
  // screen from the first page, so the user misses nothing if this request fails.
  receivePage(2, 3);
  fail();
  // Proves that a request was really made and has failed. Without this check, the missing button
  // could also mean that the list never asked for older messages.
  expect(store.getState().historyRequests.failures).toEqual({ann: 1});
  expect(screen.queryByRole('button', {name: 'Retry'})).toBeNull();
  jest.useRealTimers();
});

// A new message moves the list, so a tap shortly afterwards may hit a message that the user didn't
// aim at. The limit lies between 150 and 200 ms and applies to the start of the touch: the slow
// tap is released after 250 ms, but it began after 150 ms and is still ignored. If the user has
// scrolled up, the tap counts.
test.each([
  {tap: 'an early tap on an own message', canOpen: false},
  {tap: 'an early but slow tap on an own message', touchMs: 100, canOpen: false},
  {tap: "an early tap on another user's message", from: 'ann', canOpen: true},
  {tap: 'a tap on an own message 200 ms later', pauseMs: 200, canOpen: true},
  {tap: 'an early tap while reading older messages', isScrolledUp: true, canOpen: true},
])(
  'after a new message, $tap opens the menu: $canOpen',
  ({from = 'me', pauseMs = 150, touchMs = 0, isScrolledUp, canOpen}) => {
    jest.useFakeTimers();
    const {store} = renderInApp(<Channel channelId="ann" channelType="USER" shouldMarkAsRead />, {
      state: {session: {guid: 'me'}} as never,
    });
    const receive = (n: number) =>
      actWithinFrame(() =>
        store.dispatch(receiveMessageAction({message: createMessage(n, {from, channelId: 'ann'})})),
      );
    // The content is 2000 high and the visible part 500, so a position of 1500 is the very end,
    // and 500 leaves a distance of 1000 to it.
    const scrollTo = (y: number) =>
      fireEvent.scroll(screen.UNSAFE_getByType(FlashList), {
        nativeEvent: {
          contentOffset: {y},
          contentSize: {height: 2000},
          layoutMeasurement: {height: 500},
        },
      });
    receive(1);
    scrollTo(1500);
    if (isScrolledUp) scrollTo(500);
    // Lets the first message grow old, so that just the second one counts as new when the tap
    // follows.
    act(() => jest.advanceTimersByTime(1000));
    receive(2);
    act(() => jest.advanceTimersByTime(pauseMs));
    fireEvent(screen.getByTestId('messages'), 'touchStart');
    act(() => jest.advanceTimersByTime(touchMs));
    fireEvent.press(screen.getByText('text 2'));
    act(() => jest.advanceTimersByTime(1000));
    expect(Boolean(screen.queryByText('Copy'))).toBe(canOpen);
    jest.useRealTimers();
  },
);

test('scrolls up after a tap on the status bar, except in a drawer', () => {
  jest.useFakeTimers();
  const chat = <Channel channelId="ann" channelType="USER" shouldMarkAsRead />;
  // On iOS, a tap on the status bar has no effect if several scroll views on screen have
  // `scrollsToTop` enabled. A chat in a drawer lies next to another screen, so its list must give
  // this up.
  const follows = () => screen.UNSAFE_getByType(FlashList).props.scrollsToTop;
  const {store, rerender} = renderInApp(chat, {state: {session: {guid: 'me'}} as never});
  actWithinFrame(() => store.dispatch(receiveMessageAction({message: createMessage(1)})));
  expect(follows()).toBe(true);
  rerender(<ChatDrawer unread={0}>{() => chat}</ChatDrawer>);
  expect(follows()).toBe(false);
  jest.useRealTimers();
});

test('announces only the newest message by another user, and only while the chat is being read', () => {
  jest.useFakeTimers();
  const say = jest.mocked(AccessibilityInfo.announceForAccessibilityWithOptions);
  // The mock is shared with other tests, so calls from earlier ones must be removed before
  // counting.
  say.mockClear();
  const chat = (isRead: boolean) => (
    <Channel channelId="ann" channelType="USER" shouldMarkAsRead={isRead} />
  );
  const {store, rerender} = renderInApp(chat(true), {
    state: {session: {guid: 'me'}, vCards: {ann: {n: 'Ann'}}} as never,
  });
  const receive = (n: number, fields?: Partial<Message>) =>
    actWithinFrame(() => store.dispatch(receiveMessageAction({message: createMessage(n, fields)})));
  const receivePage = (...numbers: number[]) =>
    act(() => {
      const messages = Object.fromEntries(numbers.map(n => [getArchiveId(n), createMessage(n)]));
      const query = {channelId: 'ann', queryId: 'q'};
      store.dispatch(moreMessagesRequestAction({...query, howMany: 20}));
      const page = {messages, messageReactions: {}, isComplete: false};
      store.dispatch(receiveHistoryMessagesAction({...query, ...page}));
    });
  // Waits until the delayed announcement is due, and then takes the recorded texts out of the
  // mock. The next call therefore sees just what was announced since this one.
  const said = () => {
    act(() => jest.advanceTimersByTime(1000));
    jest.runAllTicks();
    return say.mock.calls.splice(0).map(([text]) => text);
  };
  receive(20);
  receivePage(18, 19, 20);
  // Message 20 arrived before the history was loaded, so it belongs to the initial content of the
  // chat and isn't read out.
  expect(said()).toEqual([]);
  receive(21, {body: '5 &lt; 6 :joy:'});
  // The announcement contains readable text: the entity becomes "<", and the colons around the
  // emoji's name are left out.
  expect(said()).toEqual(['Ann, 5 < 6 joy']);
  receive(22);
  receive(23);
  receive(23, {body: 'edited'});
  // Messages 22 and 23 arrive within one waiting period, so just the later one is read out. The
  // edit of message 23 neither adds an announcement nor changes its text.
  expect(said()).toEqual(['Ann, text 23']);
  // Older pages add messages to the list as well, but above the known ones, so they must stay
  // silent.
  receivePage(1, 2);
  expect(said()).toEqual([]);
  // The user's own message must not replace the announcement of another user's message.
  receive(24);
  receive(25, {from: 'me'});
  expect(said()).toEqual(['Ann, text 24']);
  // Messages that are loaded again after a reconnect must not be announced again.
  act(() => void store.dispatch(clearHistory({channelId: 'ann'})));
  receivePage(24, 25);
  expect(said()).toEqual([]);

  rerender(chat(false));
  // This message arrives while the chat isn't being read. It must not be made up for when the user
  // returns, because it's then simply part of the visible chat.
  receive(26);
  expect(said()).toEqual([]);
  rerender(chat(true));
  expect(said()).toEqual([]);
  // Without a text, the kind of attachment is announced instead.
  receive(27, {body: '', upload: {src: 'https://a.test/map.png'}});
  expect(said()).toEqual(['Ann, Image']);
  jest.useRealTimers();
});

test('announces failed messages once, again after a retry, but not if they were delivered in the background', () => {
  jest.useFakeTimers();
  const say = jest.mocked(AccessibilityInfo.announceForAccessibilityWithOptions);
  say.mockClear();
  const getAppState = jest.spyOn(appState, 'current');
  // Replaces the device's events: components register here, and `setAppState` calls them. The
  // returned function removes a listener again, as the real one would.
  const listeners = new Set<(state: string) => void>();
  const watchAppState = jest.spyOn(appState, 'onChange').mockImplementation(listener => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  });
  const setAppState = (state: string) => {
    // The value must change before the listeners run, because a listener may read the current
    // state instead of its argument.
    getAppState.mockReturnValue(state);
    act(() => listeners.forEach(listener => void listener(state)));
  };
  const message = createMessage(1, {from: 'me', to: 'ann'});
  const showChats = (isRead: boolean) => (
    <>
      <Channel channelId="ann" channelType="USER" shouldMarkAsRead={isRead} />
      {/* The same chat can also be in a closed drawer. */}
      <Channel channelId="ann" channelType="USER" shouldMarkAsRead={false} />
    </>
  );
  const {store, rerender} = renderInApp(showChats(true), {
    state: {
      session: {guid: 'me'},
      localMessages: {ann: {old: {...message, id: 'old', status: 'failed'}}},
    } as never,
  });
  // Sends all messages first and lets them fail afterwards, so that several are pending together.
  // Without ids, it merely lets three seconds pass and returns what was announced in the meantime.
  const fail = (...ids: string[]) => {
    for (const action of [chatMessageSentAction, chatMessageFailedAction])
      for (const id of ids) act(() => void store.dispatch(action({message: {...message, id}})));
    act(() => jest.advanceTimersByTime(3000));
    jest.runAllTicks();
    return say.mock.calls.splice(0).map(([text]) => text);
  };
  // The message "old" had already failed before the chat was opened, so it isn't news.
  expect(fail()).toEqual([]);
  // Two failures at nearly the same time lead to one announcement, and the second instance of the
  // chat adds none. The next line repeats the same ids, as a retry does, and a new failure must be
  // announced again.
  expect(fail('a', 'b')).toEqual(['Failed to send']);
  expect(fail('a', 'b')).toEqual(['Failed to send']);

  // The message is reported as delivered either before the app returns or just after it. In the
  // second case, the failed state is still in the store when the app becomes active, so the
  // announcement must wait a moment instead of following at once.
  for (const stateAtDelivery of ['background', 'active']) {
    setAppState('background');
    expect(fail('c')).toEqual([]);
    setAppState(stateAtDelivery);
    act(() => void store.dispatch(localMessageDeleteAction({channelId: 'ann', id: 'c'})));
    setAppState('active');
    expect(fail()).toEqual([]);
  }
  setAppState('background');
  expect(fail('c')).toEqual([]);
  // This time, no delivery follows, so the failure from the background is announced after the
  // return.
  setAppState('active');
  expect(fail()).toEqual(['Failed to send']);

  rerender(showChats(false));
  expect(fail('d')).toEqual([]);
  rerender(showChats(true));
  // In contrast to the return from the background, a failure in a chat that wasn't being read
  // isn't announced later.
  expect(fail()).toEqual([]);
  // Restores the spied functions, or later tests would see the faked app state.
  getAppState.mockRestore();
  watchAppState.mockRestore();
  jest.useRealTimers();
});
