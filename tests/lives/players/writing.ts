import type {LocalMessage, Message} from '#/chat/state/messages/types';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import {clock} from '../clock';
import {differences} from '../compare';
import type {Evening, Step, Written} from '../evening';
import type {Headless} from '../headless';
import type {Phone} from '../phone';

type AppStep = Step<Headless>;
type HeadlessPhone = Phone<Headless>;

export const isRoom = (channelId: string) => !/^[\da-f]{8}-/.test(channelId);

/** Who has pressed "Logout" waits for that. */
export const isSignedIn = ({app, isRejected}: HeadlessPhone) =>
  Boolean(app.userId()) && !isRejected;

/** Where a composer is open, if one is. */
function composing(phone: HeadlessPhone): string | undefined {
  const {app, state} = phone;
  const channelId = app.openChat();
  if (!channelId || !isSignedIn(phone)) return undefined;
  return isRoom(channelId) && state.roomOpenings[channelId] !== 'open' ? undefined : channelId;
}

/** The last messages of the open chat. */
function shown({app, state}: HeadlessPhone): Message[] {
  const ids: string[] = state.channelMessageIds[app.openChat() ?? ''] ?? [];
  return ids.slice(-10).flatMap(id => state.messages[id] ?? []);
}

const copiesIn = ({state}: HeadlessPhone, channelId = ''): LocalMessage[] =>
  Object.values(state.localMessages[channelId] ?? {});

const failed = (phone: HeadlessPhone) =>
  copiesIn(phone, phone.app.openChat()).filter(({status}) => status === 'failed');

/** The phone's own copy of what hasn't arrived. */
function copyOf({phone, channelId, body, uploadId, isDraft}: Written<Headless>) {
  const draft = phone.state.messageDraft.entities[channelId];
  if (isDraft) return draft === body ? {status: 'typed'} : undefined;
  return copiesIn(phone, channelId).find(one => one.body === body && one.uploadId === uploadId);
}

/** What waits on the phone goes with its player. */
function giveUp(phone: HeadlessPhone, {written}: Evening<Headless>): void {
  for (const text of written) if (text.phone === phone && copyOf(text)) text.mayBeGone = true;
}

async function send(
  phone: HeadlessPhone,
  {written}: Evening<Headless>,
  content: {body: string; uploadId?: string; previewUri?: string},
): Promise<void> {
  const channelId = composing(phone) as string;
  written.push({phone, author: phone.playerId, channelId, ...content});
  await phone.dispatch(phone.app.commands.sendMessage({channelId, ...content}));
}

const writes: Step<Headless> = async (phone, evening) => {
  if (!composing(phone)) return undefined;
  const body = `${phone.name}'s words no. ${evening.written.length}.`;
  await send(phone, evening, {body});
  return `writes "${body}"`;
};

/** The steps of who reads and writes, and of who comes and goes. */
export const writing = {
  writes,
  async writesInPieces(phone, evening) {
    const first = await writes(phone, evening);
    await clock.pass(evening.chance.number(300));
    const second = await writes(phone, evening);
    return first && `${first}, and ${second ?? 'no more'}`;
  },
  async opens(phone, {chance}) {
    const channelId = chance.pick(Object.keys(phone.state.channels));
    if (!channelId || !isSignedIn(phone)) return undefined;
    await phone.does(app => app.open(channelId));
    return `opens ${channelId}`;
  },
  async types(phone, {written}) {
    const channelId = composing(phone);
    if (!channelId) return undefined;
    for (const text of written) {
      if (text.isDraft && text.phone === phone && text.channelId === channelId) {
        text.mayBeGone = true;
      }
    }
    const draft = `${phone.name}'s draft no. ${written.length}.`;
    written.push({phone, author: phone.playerId, channelId, body: draft, isDraft: true});
    const {saveMessageDraft} = phone.app.commands;
    await phone.dispatch(saveMessageDraft({channelId, userId: phone.playerId, draft}));
    return `types "${draft}"`;
  },
  async sendsPicture(phone, evening) {
    if (!composing(phone)) return undefined;
    const {files} = evening.network.platform.world;
    const type = 'image/png';
    const {id: uploadId, signature} = files.sign(phone.playerId, {type, target: 'chat'});
    files.store(uploadId, {signature, type, bytes: new Uint8Array(1)});
    await send(phone, evening, {body: '', uploadId, previewUri: 'file:picture.png'});
    return `sends picture ${uploadId}`;
  },
  async deletes(phone, {chance, written}) {
    const own = shown(phone).filter(({from}) => from === phone.playerId);
    if (!own.length) return undefined;
    const {id: messageId, body, channelId, upload} = chance.pick(own);
    for (const text of written) {
      if (text.uploadId ? text.uploadId === upload?.id : text.body === xmlUnescape(body ?? '')) {
        text.mayBeGone = true;
      }
    }
    const isGroupChat = isRoom(channelId);
    await phone.dispatch(phone.app.commands.deleteReq({messageId, isGroupChat}));
    return `deletes "${body}"`;
  },
  async reacts(phone, {chance}) {
    const messages = shown(phone);
    if (!messages.length) return undefined;
    const {id: messageId, body, channelId} = chance.pick(messages);
    const emoji = chance.pick([':thumbsup:', ':heart:']);
    const remove = phone.state.messageReactions[messageId]?.[emoji]?.includes(phone.playerId);
    const reaction = {messageId, channelId, emoji, remove};
    await phone.dispatch(phone.app.commands.reactionToMessageRequest(reaction));
    return `${remove ? 'takes back' : 'adds'} ${emoji} to "${body}"`;
  },
  async retries(phone) {
    const messages = failed(phone);
    for (const one of messages) await phone.dispatch(phone.app.commands.resendMessage(one));
    return messages.length ? `sends ${messages.length} failed messages again` : undefined;
  },
  async throwsAway(phone, {written, chance}) {
    const messages = failed(phone);
    if (!messages.length || chance.happens(0.5)) return undefined;
    for (const {channelId, id, body, uploadId} of messages) {
      for (const text of written) {
        if (text.body === body && text.uploadId === uploadId) text.mayBeGone = true;
      }
      await phone.dispatch(phone.app.commands.localMessageDeleteAction({channelId, id}));
    }
    return `deletes ${messages.length} failed messages`;
  },
  async signsOut(phone, evening) {
    if (!isSignedIn(phone) || evening.chance.happens(0.7)) return undefined;
    giveUp(phone, evening);
    phone.endLogin();
    await phone.does(app => app.open());
    await phone.dispatch(phone.app.commands.logout());
    if (evening.chance.happens(0.7)) return 'presses "Logout"';
    await clock.pass(300);
    await phone.restart();
    return 'presses "Logout" and ends the app';
  },
  async signsIn(phone, evening) {
    const {chance, faults} = evening;
    const {init, tokens} = phone.state;
    if (!phone.isRejected || !init.appInitialized || tokens.access_token) return undefined;
    for (const one of differences(phone.state, phone.app.untouched())) {
      if (!mayStay(one, phone)) faults.push(`${phone.name} keeps ${one}`);
    }
    const nickname = chance.happens(0.5)
      ? phone.nickname
      : chance.pick(['demo', 'Ostrava'] as const);
    if (nickname !== phone.nickname) giveUp(phone, evening);
    await phone.signIn(nickname);
    return `signs in as ${nickname}`;
  },
} satisfies Record<string, AppStep>;

/** What is true of a phone, whoever is signed in; and the texts of who hasn't pressed "Logout". */
const mayStay = (difference: string, {state}: HeadlessPhone): boolean =>
  /^(internetConnection|init|resumeCount|pollTickCount|auth|tokens)\b/.test(difference) ||
  (!state.owner.isLeaving && /^(owner|drafts|localMessages|messageDraft)\b/.test(difference));

/** Everything that was written is at the service once, or stands on the phone as failed. */
export function judgeWriting({written, network}: Evening<Headless>): string[] {
  const {chats} = network.platform.world;
  return written.flatMap(text => {
    const {phone, author, channelId, body, uploadId, mayBeGone} = text;
    const channel = {id: channelId, isRoom: isRoom(channelId)};
    // Somebody else may be signed in there now, with conversations of their own.
    const accounts = channel.isRoom ? [author] : new Set([author, phone.playerId]);
    const arrived = [...accounts]
      .flatMap(id => chats.messagesOf(id, channel))
      .filter(one => (uploadId ? one.image?.id === uploadId : one.body === body));
    const copy = copyOf(text);
    const tell = (what: string) => [
      `${phone.name} has written "${body || uploadId}" to ${channelId}: ${what}`,
    ];
    if (arrived.some(({from}) => from !== author)) return tell('sent in the name of another');
    if (copy && phone.playerId !== author) return tell('kept for another');
    if (arrived.length > 1) return tell(`there ${arrived.length} times`);
    if (!arrived.length && !copy && !mayBeGone) return tell('lost without a word');
    if (copy && arrived.length) return tell(`arrived, and still shown as ${copy.status}`);
    return copy?.status === 'sending' ? tell('for ever on its way') : [];
  });
}
