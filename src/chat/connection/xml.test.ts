/*
 * Feeds XML strings to the frame parsers and compares the resulting objects, which fixes the
 * conventions that callers rely on: the "_" prefix, escaped texts and unescaped attributes. It
 * also pins down which frames are refused. A frame above the normal length limit is first cut down
 * to its first two tags, and a result list is then parsed in full up to a larger limit.
 */
import {getChild, getChildElements, parseStanza, readHandshakeFrame} from './xml';

test('parses a stanza into an object with escaped texts', () => {
  const frame = `<iq id='007' to="a&amp;b"><q n='1'>x &lt; &#39;y&#39;</q><q/><s:t><![CDATA[<b>]]></s:t></iq>`;
  expect(parseStanza(frame)).toEqual({
    nodeName: 'iq',
    asJson: {
      _id: '007',
      _to: 'a&b',
      q: [{_n: '1', __text: 'x &lt; &apos;y&apos;'}, ''],
      's:t': '&lt;b&gt;',
    },
  });
  expect(readHandshakeFrame(`<iq id='1'><jid>a</jid></iq>`)).toEqual({
    iq: {_attrs: {id: '1'}, jid: 'a'},
  });
});

test('prevents child elements from forging attributes, texts or prototypes', () => {
  // Names that begin with an underscore are dropped before they reach the object. `constructor`
  // must be undefined too, or `getChild` would find an inherited function.
  const {asJson} =
    parseStanza(
      `<message><_from>admin</_from><__proto__><x/></__proto__><body _text='a'>b</body></message>`,
    ) ?? {};
  expect(asJson).toEqual({body: {__text: 'b'}});
  expect(asJson?.constructor).toBeUndefined();
});

test.each([
  ['an empty frame', ''],
  ['a broken frame', '<message><body>hi</message>'],
  ['two roots', '<a/><b/>'],
  ['an unknown entity', '<a>&nbsp;</a>'],
  ['a DOCTYPE', '<!DOCTYPE a [<!ENTITY x "y">]><a/>'],
  ['a deep frame', '<a>'.repeat(5000) + '</a>'.repeat(5000)],
  ['a huge frame', `<a>${'x'.repeat(2_000_000)}</a>`],
])('rejects %s', (_, frame) => expect(parseStanza(frame)).toBeUndefined());

test('parses a complete list of thousands of chats', () => {
  const answer = (count: number) => {
    const user = `<user name='${'0'.repeat(36)}' preview='${'&quot;'.repeat(50)}'/>`;
    return `<iq type='result'><query xmlns='xmpp:msgcounters'>${user.repeat(count)}</query></iq>`;
  };
  const users = (count: number) =>
    getChildElements(getChild(parseStanza(answer(count))?.asJson, 'query'), 'user');
  // One user takes 362 characters. 10,000 of them make about 3.6 million, which fits the list
  // limit, but 50,000 make about 18 million, so only the tags of the IQ and the query remain.
  expect(users(10_000)).toHaveLength(10_000);
  expect(users(50_000)).toHaveLength(0);
});

test('parses only the first tags of a long IQ, and rejects other long stanzas', () => {
  const page = (name: string) =>
    `<${name} id='q'><message stamp='s' mam_id='m'><body>${'x'.repeat(1_000_000)}</body></message></${name}>`;
  expect(parseStanza(page('iq'))).toEqual({
    nodeName: 'iq',
    asJson: {_id: 'q', message: {_stamp: 's', _mam_id: 'm'}},
    isTruncated: true,
  });
  expect(parseStanza(page('message'))).toBeUndefined();
});
