import {SaxesParser} from 'saxes';
import {xmlEscape} from '#/chat/state/stanzaText';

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
}

/** Far above a page of history or a roster, far below what would stall a phone. */
const MAX_FRAME_LENGTH = 1_000_000;
const MAX_DEPTH = 32;

interface OpenElement {
  name: string;
  /** None as long as it is only text. */
  members?: XmlElement;
  text: string;
}

type PutAttributes = (members: XmlElement, attributes: Record<string, string>) => void;

const newElement = (): XmlElement => Object.create(null);

function addChild(parent: OpenElement, name: string, node: XmlNode): void {
  // Anybody can have a child named "_from" relayed. It must never pass for an attribute.
  if (name.startsWith('_')) return;
  parent.members ??= newElement();
  const earlier = parent.members[name];
  if (Array.isArray(earlier)) earlier.push(node);
  else parent.members[name] = earlier === undefined ? node : [earlier, node];
}

function finish({members, text}: OpenElement): XmlNode {
  if (!members) return xmlEscape(text);
  if (text) members.__text = xmlEscape(text);
  return members;
}

function isEmpty(attributes: object): boolean {
  for (const _ in attributes) return false;
  return true;
}

/** The root element under its name. Nothing for a frame that is broken, huge, deep or has a DOCTYPE. */
function read(frame: string, putAttributes: PutAttributes): XmlElement | undefined {
  if (frame.length > MAX_FRAME_LENGTH) return undefined;
  const document: OpenElement = {name: '', text: ''};
  const parents: OpenElement[] = [];
  let current = document;
  const addText = (text: string) => {
    current.text += text;
  };
  const parser = new SaxesParser({position: false, xmlns: false});
  parser.on('doctype', () => parser.fail('DOCTYPE'));
  parser.on('text', addText);
  parser.on('cdata', addText);
  parser.on('opentag', ({name, attributes}) => {
    if (parents.push(current) > MAX_DEPTH) parser.fail('too deep');
    current = {name, members: isEmpty(attributes) ? undefined : newElement(), text: ''};
    if (current.members) putAttributes(current.members, attributes);
  });
  parser.on('closetag', () => {
    const closed = current;
    current = parents.pop() ?? document;
    addChild(current, closed.name, finish(closed));
  });
  try {
    parser.write(frame).close();
  } catch {
    return undefined;
  }
  return document.members;
}

/** A frame of the handshake: the root stands under its name, attributes together under `_attrs`. */
export const readHandshakeFrame = (frame: string): XmlElement | undefined =>
  read(frame, (members, attributes) => Object.assign(members, {_attrs: attributes}));

const prefixAttributes: PutAttributes = (members, attributes) => {
  for (const name in attributes) if (!name.startsWith('_')) members[`_${name}`] = attributes[name];
};

export function readStanza(frame: string): Stanza | undefined {
  const document = read(frame, prefixAttributes);
  for (const nodeName in document) return {nodeName, asJson: child(document, nodeName) ?? {}};
  return undefined;
}

const NO_MEMBERS: XmlElement = Object.freeze(newElement());

/** Every child of that name, as it is. */
export function nodes(parent: XmlElement | undefined, name: string): XmlNode[] {
  const found = parent?.[name];
  if (found === undefined) return [];
  return Array.isArray(found) ? found : [found];
}

/** Every child of that name; one that is only text has no members. */
export const children = (parent: XmlElement | undefined, name: string): XmlElement[] =>
  nodes(parent, name).map(node => (typeof node === 'string' ? NO_MEMBERS : node));

/** The element at the end of a path on which each name occurs exactly once. */
export function child(parent: XmlElement | undefined, ...path: string[]): XmlElement | undefined {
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

export const has = (parent: XmlElement | undefined, name: string): boolean =>
  parent?.[name] !== undefined;

/** The escaped text of every child of that name, also of those that have attributes. */
export const textsOf = (parent: XmlElement | undefined, name: string): string[] =>
  nodes(parent, name).map(node => (typeof node === 'string' ? node : (node.__text ?? '')));

export const textOf = (parent: XmlElement | undefined, name: string): string | undefined =>
  textsOf(parent, name)[0];
