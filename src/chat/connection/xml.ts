import {SaxesParser} from 'saxes';
import {xmlEscape} from '#/chat/state/xmlTemplate';

/** An element without attributes and children is represented by its text. */
export type XmlNode = XmlElement | string;

/**
 * An XML element as an object. Attribute names have the prefix "_". Children are stored under their
 * name, or as an array if several have the same name. Text is stored under `__text` and stays
 * escaped, like the message bodies in the store. Attribute values are unescaped.
 */
export interface XmlElement {
  [attribute: `_${string}`]: string | undefined;
  [child: string]: XmlNode | XmlNode[] | undefined;
}

export interface Stanza {
  nodeName: string;
  asJson: XmlElement;
  /**
   * Set if the frame was too long to parse. `asJson` then contains only the attributes of the root
   * element, and the first child with its attributes.
   */
  isTruncated?: true;
}

/**
 * The maximum length of a frame in characters. A phone would take too long to parse a longer one.
 */
const MAX_FRAME_LENGTH = 1_000_000;
/** The maximum length of a frame that contains a list, such as the unread counts of all chats. */
const MAX_LIST_LENGTH = 8_000_000;
const MAX_DEPTH = 32;

interface OpenElement {
  /** Undefined if the element contains only text. */
  element?: XmlElement;
  text: string;
}

/** Converts an element's attributes. Returns undefined if it has none. */
type ConvertAttributes = (attributes: Record<string, string>) => XmlElement | undefined;

/**
 * Prevents elements from inheriting properties such as `constructor`, which would look like
 * children. Objects without any prototype would achieve this too, but are slow in JavaScript
 * engines.
 */
const EMPTY_PROTOTYPE = Object.freeze(Object.create(null));
const createElement = (): XmlElement => Object.create(EMPTY_PROTOTYPE);

function addChild(parent: OpenElement, name: string, node: XmlNode): void {
  // Ignore child elements such as "<_from>", because a sender could use them to forge attributes.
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

/**
 * Converts XML to objects. Reuses one parser, because creating a parser takes longer than parsing a
 * message.
 */
class XmlReader {
  private parser = this.makeParser();
  private openElements: OpenElement[] = [];

  constructor(private readonly convertAttributes: ConvertAttributes) {}

  /**
   * Returns an object that contains the root element under its name, for example `{message: …}`.
   * Returns undefined if the frame is invalid, too long, too deeply nested or contains a DOCTYPE.
   */
  read(frame: string, maxLength = MAX_FRAME_LENGTH): XmlElement | undefined {
    if (frame.length > maxLength) return undefined;
    const document: OpenElement = {element: undefined, text: ''};
    this.openElements = [document];
    try {
      this.parser.write(frame).close();
      return document.element;
    } catch {
      // Replace the parser, because it stopped in the middle of the frame and can't be reused.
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

/** Parses a frame of the handshake. Unlike in stanzas, attributes are grouped under `_attrs`. */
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

/**
 * Parses only the first two tags of a response that is too long. These tags contain the id of the
 * pending request, which would otherwise time out.
 */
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

/**
 * Parses a frame from the chat server. If the frame is too long and isn't a list, only its first
 * tags are parsed.
 */
export function parseStanza(frame: string): Stanza | undefined {
  if (frame.length > MAX_FRAME_LENGTH) {
    const truncatedStanza = parseTruncatedFrame(frame);
    // Pages of history can be requested again with fewer messages, so the truncated stanza is
    // enough. Lists can't be split, so they are parsed completely.
    const isReadableList =
      truncatedStanza && isListResponse(truncatedStanza) && frame.length <= MAX_LIST_LENGTH;
    if (!isReadableList) return truncatedStanza;
  }
  const document = stanzaReader.read(frame, MAX_LIST_LENGTH);
  const [nodeName] = Object.keys(document ?? {});
  return nodeName ? {nodeName, asJson: getChild(document, nodeName) ?? {}} : undefined;
}

const EMPTY_ELEMENT: XmlElement = Object.freeze(createElement());

/** Returns all children with this name, both elements and plain texts. */
export function getChildNodes(parent: XmlElement | undefined, name: string): XmlNode[] {
  const child = parent?.[name];
  if (child === undefined) return [];
  return Array.isArray(child) ? child : [child];
}

/**
 * Returns all children with this name as elements. A child that is only text becomes an empty
 * element.
 */
export const getChildElements = (parent: XmlElement | undefined, name: string): XmlElement[] =>
  getChildNodes(parent, name).map(node => (typeof node === 'string' ? EMPTY_ELEMENT : node));

/** Returns the element at the end of a path, or undefined if a name is missing or repeated. */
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

/** Returns the escaped text of each child with this name. */
export const getChildTexts = (parent: XmlElement | undefined, name: string): string[] =>
  getChildNodes(parent, name).map(node => (typeof node === 'string' ? node : (node.__text ?? '')));

export const getChildText = (parent: XmlElement | undefined, name: string): string | undefined =>
  getChildTexts(parent, name)[0];
