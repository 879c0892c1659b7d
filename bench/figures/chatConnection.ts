/*
 * Reports how much longer the app's stanza converter takes than a bare XML parser on the same
 * input. Both loops read one array of strings built in advance, so neither time includes making
 * the text.
 */
import {SaxesParser} from 'saxes';
import {rootConvertor} from '#/chat/connection/stanzas/rootConvertor';
import {createChatStore, getArchiveId} from '../../tests/chatStore';
import {type Figures, measureMedianTime} from '../measure';

const ROOM = 'hub-00000002-5a5a-4a5a-8a5a-000000000002-general@rooms.test';

/** Returns a stanza of a busy chat room: mostly messages, with some typing events and reactions. */
function makeFrame(n: number): string {
  const userId = `0000000a-5a5a-4a5a-8a5a-${String(n % 2000).padStart(12, '0')}`;
  const head = `xmlns='jabber:client' to='me@chat.test/phone'`;
  // Reacts to the message just before, such as 9 for 10. Numbers ending in 9 are messages, so from
  // 10 on the target has appeared earlier.
  if (n % 10 === 0) {
    return `<iq ${head} type='set' from='${ROOM}'><query xmlns='urn:xmpp:msg:reactions'><add id=':lit:' mam_id='${getArchiveId(n - 1)}' jid='${userId}@chat.test'/></query></iq>`;
  }
  const message = `<message ${head} type='groupchat' from='${ROOM}/${userId}'`;
  return n % 5 === 0
    ? `${message}><composing xmlns='http://jabber.org/protocol/chatstates'/></message>`
    : `${message} id='c${n}' mam_id='${getArchiveId(n)}' stamp='2026-05-17T16:48:23.039838Z'><body>That&apos;s round ${n}, who is up for one more?</body></message>`;
}

export const figures: Figures = {
  'Time to convert 10,000 stanzas, relative to only parsing their XML': () => {
    const frames = Array.from({length: 10_000}, (_, n) => makeFrame(n));
    const {getState} = createChatStore();
    // One parser serves all stanzas, because `close()` resets it for the next document.
    const parser = new SaxesParser({position: false});
    const parse = () => {
      for (const data of frames) parser.write(data).close();
    };
    const convert = () => {
      for (const data of frames) {
        // Throws on a skipped stanza, which would otherwise make the converter look fast.
        if (!rootConvertor({data}, getState)) throw new Error(`Not converted: ${data}`);
      }
    };
    const [alone, whole] = [measureMedianTime(parse, 11), measureMedianTime(convert, 11)];
    // For example, medians of 20 ms and 30 ms give "1.5 ×  (30 ms)".
    return `${(whole / alone).toFixed(1)} ×  (${whole.toFixed(0)} ms)`;
  },
};
