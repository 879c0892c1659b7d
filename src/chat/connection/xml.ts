import {SaxesParser} from 'saxes';
import {xmlEscape} from '#/chat/state/xmlTemplate';

/** An element with neither attributes nor children is its text. */
export type XmlNode = XmlElement | string;

/**
 * Attributes stand under "_" and their name, children under their name (a list when repeated), the
 * text under `__text`. Texts stay escaped, as the store keeps bodies; attribute values are decoded.
 */
export interface XmlElement {
  [attribute: `_${string}`]: string | undefined;
  [child: string]: XmlNode | XmlNode[] | undefined;
}

export interface Stanza {
  nodeName: string;
  asJson: XmlElement;
  /** Too long to be read: it has only the attributes of the root and of its first child. */
  isCut?: true;
}

/** Far above a page of history or a roster, far below what would stall a phone. */
const MAX_FRAME_LENGTH = 1_000_000;
/** The server answers in one list what is unread in all the chats, be they thousands. */
const MAX_LIST_LENGTH = 8_000_000;
const MAX_DEPTH = 32;

interface OpenElement {
  /** None as long as it is only text. */
  members?: XmlElement;
  text: string;
}

/** Nothing for an element without attributes. */
type ReadAttributes = (attributes: Record<string, string>) => XmlElement | undefined;

/** Elements inherit nothing, not even `constructor`. Engines are slow with no prototype at all. */
const NOTHING = Object.freeze(Object.create(null));
const newElement = (): XmlElement => Object.create(NOTHING);

function addChild(parent: OpenElement, name: string, node: XmlNode): void {
  // Anybody can have a child named "_from" relayed. It must never pass for an attribute.
  if (name.startsWith('_')) return;
  parent.members ??= newElement();
  const earlier = parent.members[name];
  if (Array.isArray(earlier)) earlier.push(node);
  else parent.members[name] = earlier === undefined ? node : [earlier, node];
}

function finish({members, text}: OpenElement): XmlNode {
  if (!members) return text && xmlEscape(text);
  if (text) members.__text = xmlEscape(text);
  return members;
}

/** One parser for all frames: to make one costs more than to read a message. */
class Reader {
  private parser = this.makeParser();
  private open: OpenElement[] = [];

  constructor(private readonly readAttributes: ReadAttributes) {}

  /** The root element under its name. Nothing for a frame that is broken, huge, deep or has a DOCTYPE. */
  read(frame: string, maxLength = MAX_FRAME_LENGTH): XmlElement | undefined {
    if (frame.length > maxLength) return undefined;
    const document: OpenElement = {members: undefined, text: ''};
    this.open = [document];
    try {
      this.parser.write(frame).close();
      return document.members;
    } catch {
      // It has stopped in the middle of the frame.
      this.parser = this.makeParser();
      return undefined;
    }
  }

  private get current(): OpenElement {
    return this.open[this.open.length - 1] as OpenElement;
  }

  private makeParser() {
    const parser = new SaxesParser({position: false, xmlns: false});
    const addText = (text: string) => {
      this.current.text += text;
    };
    parser.on('doctype', () => parser.fail('DOCTYPE'));
    parser.on('text', addText);
    parser.on('cdata', addText);
    parser.on('opentag', ({attributes}) => {
      if (this.open.length > MAX_DEPTH) parser.fail('too deep');
      this.open.push({members: this.readAttributes(attributes), text: ''});
    });
    parser.on('closetag', ({name}) => {
      const closed = this.open.pop() as OpenElement;
      addChild(this.current, name, finish(closed));
    });
    return parser;
  }
}

const handshakeReader = new Reader(_attrs =>
  Object.keys(_attrs).length > 0 ? Object.assign(newElement(), {_attrs}) : undefined,
);

/** A frame of the handshake: the root stands under its name, attributes together under `_attrs`. */
export const readHandshakeFrame = (frame: string) => handshakeReader.read(frame);

const readMembers: ReadAttributes = attributes => {
  let members: XmlElement | undefined;
  for (const name in attributes) {
    members ??= newElement();
    if (!name.startsWith('_')) members[`_${name}`] = attributes[name];
  }
  return members;
};

const stanzaReader = new Reader(readMembers);

const HEAD_LENGTH = 10_000;

/** Who waits for the answer to a query must learn that it has come. */
function readHead(frame: string): Stanza | undefined {
  const tags: {name: string; members: XmlElement}[] = [];
  const parser = new SaxesParser({position: false, xmlns: false});
  parser.on('opentag', ({name, attributes}) => {
    tags.push({name, members: readMembers(attributes) ?? newElement()});
  });
  try {
    for (let at = 0; tags.length < 2 && at < frame.length; at += HEAD_LENGTH)
      parser.write(frame.slice(at, at + HEAD_LENGTH));
  } catch {
    return undefined;
  }
  const [root, first] = tags;
  if (root?.name !== 'iq') return undefined;
  if (first) addChild({...root, text: ''}, first.name, first.members);
  return {nodeName: root.name, asJson: root.members, isCut: true};
}

const isList = ({asJson}: Stanza): boolean =>
  asJson._type === 'result' && hasChildNode(asJson, 'query');

export function parseStanza(frame: string): Stanza | undefined {
  if (frame.length > MAX_FRAME_LENGTH) {
    const head = readHead(frame);
    // Messages are asked for again in smaller pages; a list can't be.
    if (!head || !isList(head) || frame.length > MAX_LIST_LENGTH) return head;
  }
  const document = stanzaReader.read(frame, MAX_LIST_LENGTH);
  for (const nodeName in document) return {nodeName, asJson: getChild(document, nodeName) ?? {}};
  return undefined;
}

const NO_MEMBERS: XmlElement = Object.freeze(newElement());

/** Every child of that name, as it is. */
export function getChildNodes(parent: XmlElement | undefined, name: string): XmlNode[] {
  const found = parent?.[name];
  if (found === undefined) return [];
  return Array.isArray(found) ? found : [found];
}

/** Every child of that name; one that is only text has no members. */
export const children = (parent: XmlElement | undefined, name: string): XmlElement[] =>
  getChildNodes(parent, name).map(node => (typeof node === 'string' ? NO_MEMBERS : node));

/** The element at the end of a path on which each name occurs exactly once. */
export function getChild(
  parent: XmlElement | undefined,
  ...path: string[]
): XmlElement | undefined {
  let element = parent;
  for (const name of path) {
    const found = element?.[name];
    if (found === undefined || Array.isArray(found)) return undefined;
    element = typeof found === 'string' ? NO_MEMBERS : found;
  }
  return element;
}

export const childIn = (parent: XmlElement | undefined, name: string, namespace: string) =>
  children(parent, name).find(({_xmlns}) => _xmlns === namespace);

export const hasChildNode = (parent: XmlElement | undefined, name: string): boolean =>
  parent?.[name] !== undefined;

/** The escaped text of every child of that name, also of those that have attributes. */
export const getChildTexts = (parent: XmlElement | undefined, name: string): string[] =>
  getChildNodes(parent, name).map(node => (typeof node === 'string' ? node : (node.__text ?? '')));

export const getChildText = (parent: XmlElement | undefined, name: string): string | undefined =>
  getChildTexts(parent, name)[0];
