import {SaxesParser} from 'saxes';

type Attributes = Record<string, string | number | undefined>;
type Content = Element | string | undefined | false;

const ENTITIES = {'&': '&amp;', '<': '&lt;', '>': '&gt;', "'": '&apos;', '"': '&quot;'};
const escaped = (text: string) =>
  text.replace(/[&<>'"]/g, sign => ENTITIES[sign as keyof typeof ENTITIES]);

/** An element as the server reads and writes it. It shares no code with the app's, on purpose. */
export class Element {
  constructor(
    readonly name: string,
    readonly attributes: Record<string, string | undefined>,
    readonly content: (Element | string)[] = [],
  ) {}

  all(name: string): Element[] {
    return this.content.filter(
      (node): node is Element => typeof node !== 'string' && node.name === name,
    );
  }

  first(name: string): Element | undefined {
    return this.all(name)[0];
  }

  get text(): string {
    return this.content.filter(node => typeof node === 'string').join('');
  }

  toString(): string {
    const attributes = Object.entries(this.attributes)
      .map(([name, value]) => (value === undefined ? '' : ` ${name}='${escaped(value)}'`))
      .join('');
    const content = this.content.map(node => (typeof node === 'string' ? escaped(node) : node));
    return content.length
      ? `<${this.name}${attributes}>${content.join('')}</${this.name}>`
      : `<${this.name}${attributes}/>`;
  }
}

export function element(name: string, attributes: Attributes = {}, ...content: Content[]): Element {
  const texts = Object.entries(attributes).map(([key, value]) => [key, value?.toString()]);
  return new Element(name, Object.fromEntries(texts), content.filter(Boolean) as Element[]);
}

/** Throws at anything but one well-formed element. */
export function parse(frame: string): Element {
  const open = [element('frame')];
  const parser = new SaxesParser();
  const add = (node: Element | string) => open.at(-1)?.content.push(node);
  parser.on('doctype', () => parser.fail('no DOCTYPE'));
  parser.on('text', add);
  parser.on('cdata', add);
  parser.on('opentag', ({name, attributes}) => {
    const opened = new Element(name, attributes);
    add(opened);
    open.push(opened);
  });
  parser.on('closetag', () => open.pop());
  parser.write(frame).close();
  return open[0]?.content.find(node => typeof node !== 'string') as Element;
}
