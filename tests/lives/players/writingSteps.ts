import type {LocalMessage, Message} from '#/chat/state/messages/types';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import {clock} from '../clock';
import {findDifferences} from '../findDifferences';
import type {HeadlessApp} from '../headlessApp';
import type {SimulatedPhone} from '../phone';
import type {Simulation, SimulationStep, WrittenMessage} from '../simulation';

type HeadlessStep = SimulationStep<HeadlessApp>;
type HeadlessPhone = SimulatedPhone<HeadlessApp>;

export const isRoom = (channelId: string) => !/^[\da-f]{8}-/.test(channelId);

/** Whether a player is signed in and hasn't pressed "Logout". */
export const isSignedIn = ({app, isLoginRejected}: HeadlessPhone) =>
  Boolean(app.getUserId()) && !isLoginRejected;

/** Returns the id of the open chat if the player can write there. */
function getComposerChannelId(phone: HeadlessPhone): string | undefined {
  const {app, state} = phone;
  const channelId = app.getOpenChatId();
  if (!channelId || !isSignedIn(phone)) return undefined;
  return isRoom(channelId) && state.roomOpenings[channelId] !== 'open' ? undefined : channelId;
}

/** Returns the last ten messages of the open chat. */
function getRecentMessages({app, state}: HeadlessPhone): Message[] {
  const ids: string[] = state.channelMessageIds[app.getOpenChatId() ?? ''] ?? [];
  return ids.slice(-10).flatMap(id => state.messages[id] ?? []);
}

const getLocalMessages = ({state}: HeadlessPhone, channelId = ''): LocalMessage[] =>
  Object.values(state.localMessages[channelId] ?? {});

/** Returns the failed messages of the open chat. The room of a former team doesn't show them. */
function getFailedMessages(phone: HeadlessPhone): LocalMessage[] {
  const channelId = phone.app.getOpenChatId();
  if (phone.state.roomOpenings[channelId ?? ''] === 'notMember') return [];
  return getLocalMessages(phone, channelId).filter(({status}) => status === 'failed');
}

/** Returns the phone's copy of a draft or an unsent message. */
function getLocalCopy({phone, channelId, body, uploadId, isDraft}: WrittenMessage<HeadlessApp>) {
  const draft = phone.state.messageDraft.entities[channelId];
  if (isDraft) return draft === body ? {status: 'typed'} : undefined;
  return getLocalMessages(phone, channelId).find(
    one => one.body === body && one.uploadId === uploadId,
  );
}

/** Allows unsent messages to be missing, because signing out deletes them from the phone. */
function allowMissingMessages(
  phone: HeadlessPhone,
  {writtenMessages}: Simulation<HeadlessApp>,
): void {
  for (const text of writtenMessages)
    if (text.phone === phone && getLocalCopy(text)) text.mayBeMissing = true;
}

async function send(
  phone: HeadlessPhone,
  {writtenMessages}: Simulation<HeadlessApp>,
  content: {body: string; uploadId?: string; previewUri?: string},
): Promise<void> {
  const channelId = getComposerChannelId(phone) as string;
  writtenMessages.push({phone, author: phone.playerId, channelId, ...content});
  await phone.dispatch(phone.app.commands.sendMessage({channelId, ...content}));
}

const writeMessage: SimulationStep<HeadlessApp> = async (phone, simulation) => {
  if (!getComposerChannelId(phone)) return undefined;
  const body = `${phone.name}'s words no. ${simulation.writtenMessages.length}.`;
  await send(phone, simulation, {body});
  return `writes "${body}"`;
};

/** The steps of players who write in chats, sign in and sign out. */
export const writingSteps = {
  writeMessage,
  async writeTwoMessages(phone, simulation) {
    const first = await writeMessage(phone, simulation);
    await clock.advance(simulation.random.number(300));
    const second = await writeMessage(phone, simulation);
    return first && `${first}, and ${second ?? 'nothing else'}`;
  },
  async openRandomChat(phone, {random}) {
    const channelId = random.pick(Object.keys(phone.state.channels));
    if (!channelId || !isSignedIn(phone)) return undefined;
    await phone.run(app => app.openChat(channelId));
    return `opens ${channelId}`;
  },
  async typeDraft(phone, {writtenMessages}) {
    const channelId = getComposerChannelId(phone);
    if (!channelId) return undefined;
    for (const text of writtenMessages) {
      if (text.isDraft && text.phone === phone && text.channelId === channelId) {
        text.mayBeMissing = true;
      }
    }
    const draft = `${phone.name}'s draft no. ${writtenMessages.length}.`;
    writtenMessages.push({phone, author: phone.playerId, channelId, body: draft, isDraft: true});
    const {saveMessageDraft} = phone.app.commands;
    await phone.dispatch(saveMessageDraft({channelId, userId: phone.playerId, draft}));
    return `types "${draft}"`;
  },
  async sendPicture(phone, simulation) {
    if (!getComposerChannelId(phone)) return undefined;
    const {files} = simulation.network.platform.world;
    const type = 'image/png';
    const {id: uploadId, signature} = files.sign(phone.playerId, {type, target: 'chat'});
    files.store(uploadId, {signature, type, bytes: new Uint8Array(1)});
    await send(phone, simulation, {body: '', uploadId, previewUri: 'file:picture.png'});
    return `sends picture ${uploadId}`;
  },
  async deleteMessage(phone, {random, writtenMessages}) {
    const ownMessages = getRecentMessages(phone).filter(({from}) => from === phone.playerId);
    if (!ownMessages.length) return undefined;
    const {id: messageId, body, channelId, upload} = random.pick(ownMessages);
    for (const text of writtenMessages) {
      if (text.uploadId ? text.uploadId === upload?.id : text.body === xmlUnescape(body ?? '')) {
        text.mayBeMissing = true;
      }
    }
    const isGroupChat = isRoom(channelId);
    await phone.dispatch(phone.app.commands.deleteReq({messageId, isGroupChat}));
    return `deletes "${body}"`;
  },
  async reactToMessage(phone, {random}) {
    const messages = getRecentMessages(phone);
    if (!messages.length) return undefined;
    const {id: messageId, body, channelId} = random.pick(messages);
    const emoji = random.pick([':thumbsup:', ':heart:']);
    const remove = phone.state.messageReactions[messageId]?.[emoji]?.includes(phone.playerId);
    const reaction = {messageId, channelId, emoji, remove};
    await phone.dispatch(phone.app.commands.reactionToMessageRequest(reaction));
    return `${remove ? 'removes' : 'adds'} the reaction ${emoji} to "${body}"`;
  },
  async resendFailedMessages(phone) {
    const messages = getFailedMessages(phone);
    for (const one of messages) await phone.dispatch(phone.app.commands.resendMessage(one));
    return messages.length ? `sends ${messages.length} failed messages again` : undefined;
  },
  async deleteFailedMessages(phone, {writtenMessages, random}) {
    const messages = getFailedMessages(phone);
    if (!messages.length || random.boolean(0.5)) return undefined;
    for (const {channelId, id, body, uploadId} of messages) {
      for (const text of writtenMessages) {
        if (text.body === body && text.uploadId === uploadId) text.mayBeMissing = true;
      }
      await phone.dispatch(phone.app.commands.localMessageDeleteAction({channelId, id}));
    }
    return `deletes ${messages.length} failed messages`;
  },
  async signOut(phone, simulation) {
    if (!isSignedIn(phone) || simulation.random.boolean(0.7)) return undefined;
    allowMissingMessages(phone, simulation);
    phone.rejectLogin();
    await phone.run(app => app.openChat());
    await phone.dispatch(phone.app.commands.logout());
    if (simulation.random.boolean(0.7)) return 'presses "Logout"';
    await clock.advance(300);
    await phone.restart();
    return 'presses "Logout" and ends the app';
  },
  async signIn(phone, simulation) {
    const {random, faults} = simulation;
    const {init, tokens} = phone.state;
    if (!phone.isLoginRejected || !init.appInitialized || tokens.access_token) return undefined;
    for (const one of findDifferences(phone.state, phone.app.getInitialState())) {
      if (!mayRemain(one, phone))
        faults.push(`${phone.name} still has data after signing out: ${one}`);
    }
    const nickname = random.boolean(0.5)
      ? phone.nickname
      : random.pick(['demo', 'Ostrava'] as const);
    if (nickname !== phone.nickname) allowMissingMessages(phone, simulation);
    await phone.signIn(nickname);
    return `signs in as ${nickname}`;
  },
} satisfies Record<string, HeadlessStep>;

/**
 * Whether data may remain after signing out. This includes data about the phone itself, and unsent
 * texts if the service has ended the login without the player pressing "Logout".
 */
const mayRemain = (difference: string, {state}: HeadlessPhone): boolean =>
  /^(internetConnection|init|resumeCount|pollTickCount|auth|tokens)\b/.test(difference) ||
  (!state.owner.isLeaving && /^(owner|drafts|localMessages|messageDraft)\b/.test(difference));

/** Checks that each message has reached the service exactly once, or is still on the phone. */
export function findWritingFaults({writtenMessages, network}: Simulation<HeadlessApp>): string[] {
  const {chats} = network.platform.world;
  return writtenMessages.flatMap(text => {
    const {phone, author, channelId, body, uploadId, mayBeMissing} = text;
    const channel = {id: channelId, isRoom: isRoom(channelId)};
    // The player can no longer open the room of a team that they have left.
    if (channel.isRoom && !chats.findRoom(channelId)?.hasMember(author)) return [];
    // Search the direct chats of both players, because another player may now be signed in on this
    // phone.
    const accounts = channel.isRoom ? [author] : new Set([author, phone.playerId]);
    const deliveredMessages = [...accounts]
      .flatMap(id => chats.getMessages(id, channel))
      .filter(one => (uploadId ? one.image?.id === uploadId : one.body === body));
    const localCopy = getLocalCopy(text);
    const createFault = (what: string) => [
      `${phone.name} has written "${body || uploadId}" to ${channelId}: ${what}`,
    ];
    if (deliveredMessages.some(({from}) => from !== author))
      return createFault('sent in the name of another player');
    if (localCopy && phone.playerId !== author)
      return createFault('still stored for another player');
    if (deliveredMessages.length > 1)
      return createFault(`arrived ${deliveredMessages.length} times`);
    if (!deliveredMessages.length && !localCopy && !mayBeMissing)
      return createFault('lost without an error message');
    if (localCopy && deliveredMessages.length)
      return createFault(`arrived, but still shown as ${localCopy.status}`);
    return localCopy?.status === 'sending' ? createFault('never sent') : [];
  });
}
