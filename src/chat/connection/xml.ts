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
  isTruncated?: true;
}

/** Far above a page of history or a roster, far below what would stall a phone. */
const MAX_FRAME_LENGTH = 1_000_000;
/** The server answers in one list what is unread in all the chats, be they thousands. */
const MAX_LIST_LENGTH = 8_000_000;
const MAX_DEPTH = 32;

interface OpenElement {
  /** None as long as it is only text. */
  element?: XmlElement;
  text: string;
}

/** Nothing for an element without attributes. */
type ConvertAttributes = (attributes: Record<string, string>) => XmlElement | undefined;

/** Elements inherit nothing, not even `constructor`. Engines are slow with no prototype at all. */
const EMPTY_PROTOTYPE = Object.freeze(Object.create(null));
const createElement = (): XmlElement => Object.create(EMPTY_PROTOTYPE);

function addChild(parent: OpenElement, name: string, node: XmlNode): void {
  // Anybody can have a child named "_from" relayed. It must never pass for an attribute.
  if (name.startsWith('_')) return;
  parent.element ??= createElement();
  const existing = parent.element[name];
  if (Array.isArray(existing)) existing.push(node);
  else parent.element[name] = existing === undefined ? node : [existing, node];
}

function closeElement({element, text}: OpenElement): XmlNode {
  if (!element) return text && xmlEscape(text);
  if (text) element.__text = xmlEscape(text);
  return element;
}

/** One parser for all frames: to make one costs more than to read a message. */
class XmlReader {
  private parser = this.makeParser();
  private openElements: OpenElement[] = [];

  constructor(private readonly convertAttributes: ConvertAttributes) {}

  /** The root element under its name. Nothing for a frame that is broken, huge, deep or has a DOCTYPE. */
  read(frame: string, maxLength = MAX_FRAME_LENGTH): XmlElement | undefined {
    if (frame.length > maxLength) return undefined;
    const document: OpenElement = {element: undefined, text: ''};
    this.openElements = [document];
    try {
      this.parser.write(frame).close();
      return document.element;
    } catch {
      // It has stopped in the middle of the frame.
      this.parser = this.makeParser();
      return undefined;
    }
  }

  private get current(): OpenElement {
    return this.openElements[this.openElements.length - 1] as OpenElement;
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
      if (this.openElements.length > MAX_DEPTH) parser.fail('too deep');
      this.openElements.push({element: this.convertAttributes(attributes), text: ''});
    });
    parser.on('closetag', ({name}) => {
      const closedElement = this.openElements.pop() as OpenElement;
      addChild(this.current, name, closeElement(closedElement));
    });
    return parser;
  }
}

const handshakeReader = new XmlReader(_attrs =>
  Object.keys(_attrs).length > 0 ? Object.assign(createElement(), {_attrs}) : undefined,
);

/** A frame of the handshake: the root stands under its name, attributes together under `_attrs`. */
export const readHandshakeFrame = (frame: string) => handshakeReader.read(frame);

const convertStanzaAttributes: ConvertAttributes = attributes => {
  let element: XmlElement | undefined;
  for (const name in attributes) {
    element ??= createElement();
    if (!name.startsWith('_')) element[`_${name}`] = attributes[name];
  }
  return element;
};

const stanzaReader = new XmlReader(convertStanzaAttributes);

const CHUNK_LENGTH = 10_000;

/** Who waits for the answer to a query must learn that it has come. */
function parseTruncatedFrame(frame: string): Stanza | undefined {
  const tags: {name: string; element: XmlElement}[] = [];
  const parser = new SaxesParser({position: false, xmlns: false});
  parser.on('opentag', ({name, attributes}) => {
    tags.push({name, element: convertStanzaAttributes(attributes) ?? createElement()});
  });
  try {
    for (let offset = 0; tags.length < 2 && offset < frame.length; offset += CHUNK_LENGTH)
      parser.write(frame.slice(offset, offset + CHUNK_LENGTH));
  } catch {
    return undefined;
  }
  const [root, firstChild] = tags;
  if (root?.name !== 'iq') return undefined;
  if (firstChild) addChild({...root, text: ''}, firstChild.name, firstChild.element);
  return {nodeName: root.name, asJson: root.element, isTruncated: true};
}

const isListResponse = ({asJson}: Stanza): boolean =>
  asJson._type === 'result' && hasChildNode(asJson, 'query');

export function parseStanza(frame: string): Stanza | undefined {
  if (frame.length > MAX_FRAME_LENGTH) {
    const truncated = parseTruncatedFrame(frame);
    // Messages are asked for again in smaller pages; a list can't be.
    if (!truncated || !isListResponse(truncated) || frame.length > MAX_LIST_LENGTH)
      return truncated;
  }
  const document = stanzaReader.read(frame, MAX_LIST_LENGTH);
  for (const nodeName in document) return {nodeName, asJson: getChild(document, nodeName) ?? {}};
  return undefined;
}

const EMPTY_ELEMENT: XmlElement = Object.freeze(createElement());

/** Every child of that name, as it is. */
export function getChildNodes(parent: XmlElement | undefined, name: string): XmlNode[] {
  const child = parent?.[name];
  if (child === undefined) return [];
  return Array.isArray(child) ? child : [child];
}

/** Every child of that name; one that is only text has no members. */
export const getChildElements = (parent: XmlElement | undefined, name: string): XmlElement[] =>
  getChildNodes(parent, name).map(node => (typeof node === 'string' ? EMPTY_ELEMENT : node));

/** The element at the end of a path on which each name occurs exactly once. */
export function getChild(
  parent: XmlElement | undefined,
  ...path: string[]
): XmlElement | undefined {
  let element = parent;
  for (const name of path) {
    const child = element?.[name];
    if (child === undefined || Array.isArray(child)) return undefined;
    element = typeof child === 'string' ? EMPTY_ELEMENT : child;
  }
  return element;
}

export const getChildByNamespace = (
  parent: XmlElement | undefined,
  name: string,
  namespace: string,
) => getChildElements(parent, name).find(({_xmlns}) => _xmlns === namespace);

export const hasChildNode = (parent: XmlElement | undefined, name: string): boolean =>
  parent?.[name] !== undefined;

/** The escaped text of every child of that name, also of those that have attributes. */
export const getChildTexts = (parent: XmlElement | undefined, name: string): string[] =>
  getChildNodes(parent, name).map(node => (typeof node === 'string' ? node : (node.__text ?? '')));

export const getChildText = (parent: XmlElement | undefined, name: string): string | undefined =>
  getChildTexts(parent, name)[0];
