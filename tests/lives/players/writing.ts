import type {LocalMessage} from '#/chat/state/messages/types';
import type {Evening, Step} from '../evening';
import type {Headless} from '../headless';

const isRoom = (channelId: string) => !/^[\da-f]{8}-/.test(channelId);

/** The steps of who reads and writes. */
export const writing = {
  async opens(phone, {chance}) {
    const channelId = chance.pick(Object.keys(phone.state.channels));
    if (!channelId) return undefined;
    await phone.does(app => app.open(channelId));
    return `opens ${channelId}`;
  },
  async writes(phone, {written}) {
    const {app, state} = phone;
    const channelId = app.openChat();
    if (!channelId || !app.userId()) return undefined;
    if (isRoom(channelId) && state.roomOpenings[channelId] !== 'open') return undefined;
    const body = `${phone.name}'s words no. ${written.length}.`;
    written.push({phone, channelId, body});
    await phone.dispatch(app.commands.sendMessage({channelId, body}));
    return `writes "${body}"`;
  },
} satisfies Record<string, Step<Headless>>;

/** Everything that was written is at the service once, or stands on the phone as failed. */
export function judgeWriting({written, network}: Evening<Headless>): string[] {
  return written.flatMap(({phone, channelId, body}) => {
    const {chats} = network.platform.world;
    const channel = {id: channelId, isRoom: isRoom(channelId)};
    const count = chats.messagesOf(phone.playerId, channel).filter(one => one.body === body).length;
    const copies: LocalMessage[] = Object.values(phone.state.localMessages[channelId] ?? {});
    const copy = copies.find(one => one.body === body);
    const tell = (what: string) => [`${phone.name} has written "${body}" to ${channelId}: ${what}`];
    if (count > 1) return tell(`there ${count} times`);
    if (!count && !copy) return tell('lost without a word');
    if (copy && count) return tell(`arrived, and still shown as ${copy.status}`);
    return copy?.status === 'sending' ? tell('for ever on its way') : [];
  });
}
