/*
 * Holds XML as a tree of elements and strings, writes it as text and reads it back with saxes. The
 * tree stores plain text, so escaping happens only on writing and unescaping only in the parser.
 */
import {SaxesParser} from 'saxes';

type Attributes = Record<string, string | number | undefined>;
type Content = Element | string | undefined | false;

const ENTITIES = {'&': '&amp;', '<': '&lt;', '>': '&gt;', "'": '&apos;', '"': '&quot;'};
const escapeXml = (text: string) =>
  text.replace(/[&<>'"]/g, character => ENTITIES[character as keyof typeof ENTITIES]);

/** An XML element. This file shares no code with the app, so that tests find the app's errors. */
export class Element {
  constructor(
    readonly name: string,
    readonly attributes: Record<string, string | undefined>,
    readonly content: (Element | string)[] = [],
  ) {}

  getChildren(name: string): Element[] {
    return this.content.filter(
      (node): node is Element => typeof node !== 'string' && node.name === name,
    );
  }

  getChild(name: string): Element | undefined {
    return this.getChildren(name)[0];
  }

  get text(): string {
    return this.content.filter(node => typeof node === 'string').join('');
  }

  toString(): string {
    const attributes = Object.entries(this.attributes)
      .map(([name, value]) => (value === undefined ? '' : ` ${name}='${escapeXml(value)}'`))
      .join('');
    // Only strings are escaped here. Child elements stay objects until `join` calls their
    // `toString`, so nothing is escaped twice.
    const content = this.content.map(node => (typeof node === 'string' ? escapeXml(node) : node));
    return content.length
      ? `<${this.name}${attributes}>${content.join('')}</${this.name}>`
      : `<${this.name}${attributes}/>`;
  }
}

export function createElement(
  name: string,
  attributes: Attributes = {},
  ...content: Content[]
): Element {
  // Numbers become text, so 0 is written as '0', while undefined stays undefined. Among the
  // children, empty strings are dropped along with undefined and false.
  const texts = Object.entries(attributes).map(([key, value]) => [key, value?.toString()]);
  return new Element(name, Object.fromEntries(texts), content.filter(Boolean) as Element[]);
}

/** Parses a frame. Throws unless the frame is a single well-formed element. */
export function parseElement(frame: string): Element {
  // The outer `frame` element gives `add` a place for the root. The last entry is the innermost
  // open element.
  const openElements = [createElement('frame')];
  const parser = new SaxesParser();
  const add = (node: Element | string) => openElements.at(-1)?.content.push(node);
  parser.on('doctype', () => parser.fail('no DOCTYPE'));
  parser.on('text', add);
  parser.on('cdata', add);
  parser.on('opentag', ({name, attributes}) => {
    const openedElement = new Element(name, attributes);
    // Has to come before the push, or the element would be added to itself.
    add(openedElement);
    openElements.push(openedElement);
  });
  parser.on('closetag', () => openElements.pop());
  // `close` throws if an element is still open or there was none, so the search below finds the
  // root.
  parser.write(frame).close();
  return openElements[0]?.content.find(node => typeof node !== 'string') as Element;
}
