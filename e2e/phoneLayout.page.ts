// Runs in the app's page, and lays its views out once more: with Yoga, as phones do.
import {Edge, Errata, Gutter, loadYoga, MeasureMode, type Node} from 'yoga-layout/load';

/** What React keeps of a component or an element. */
interface Fibre {
  type: unknown;
  child: Fibre | null;
  sibling: Fibre | null;
  stateNode: unknown;
  memoizedProps: Pick<Drawn, 'style' | 'maxFontSizeMultiplier'> | null;
}

/** The component of React Native that has drawn an element. */
interface Drawn {
  as?: 'View' | 'Text' | 'TextInput';
  style?: unknown;
  maxFontSizeMultiplier?: number | null;
  isAnimated?: boolean;
}

export type Box = Record<'left' | 'top' | 'width' | 'height', number>;

interface View {
  element: HTMLElement;
  /** The components that it stands in, the nearest first. */
  owners: string[];
  drawn: Drawn;
  children: View[];
  /** Its place on a phone. */
  phone: Box;
}

type Style = Record<string, unknown>;

const NOWHERE: Box = {left: 0, top: 0, width: 0, height: 0};

function nameOf(type: unknown): string {
  const {displayName, name, render} = Object(type);
  return displayName ?? name ?? (render ? nameOf(render) : '');
}

/** All that is on the screen, but for what the tab on top covers. */
function readViews(): View {
  const container = Object(document.getElementById('root'));
  const key = Object.keys(container).find(name => name.startsWith('__reactContainer$')) ?? '';
  const screen: View = {
    element: document.body,
    owners: [],
    drawn: {},
    children: [],
    phone: NOWHERE,
  };

  function read(first: Fibre | null, parent: View, owners: string[], drawn: Drawn): void {
    for (let fibre = first; fibre; fibre = fibre.sibling) {
      const {child, memoizedProps, stateNode, type} = fibre;
      if (stateNode instanceof Element) {
        add(stateNode as HTMLElement, child, parent, owners, drawn);
        continue;
      }
      const name = nameOf(type);
      const isAnimated = drawn.isAnimated || name.startsWith('AnimatedComponent');
      read(
        child,
        // A dialog has a window of its own.
        Object.hasOwn(Object(stateNode), 'containerInfo') ? screen : parent,
        // What a component of React Native is made of tells nobody anything.
        name && !drawn.as ? [name, ...owners] : owners,
        name === 'View' || name === 'Text' || name === 'TextInput'
          ? {...memoizedProps, as: name, isAnimated}
          : {...drawn, isAnimated},
      );
    }
  }

  function add(
    element: HTMLElement,
    inner: Fibre | null,
    parent: View,
    owners: string[],
    drawn: Drawn,
  ): void {
    const {display, position} = getComputedStyle(element);
    if (display === 'none' || element.dataset.testid === 'coveredTab') return;
    if (display === 'contents') {
      read(inner, parent, owners, {});
      return;
    }
    const isSwitch = owners[1] === 'Switch';
    const asked = isSwitch || position === 'fixed' ? {} : drawn;
    const view: View = {element, owners, drawn: asked, children: [], phone: NOWHERE};
    parent.children.push(view);
    const isWhole = isText(view) || isSwitch || owners[1] === 'ExpoImage';
    if (!isWhole && element instanceof HTMLElement) read(inner, view, owners, {});
  }

  read(container[key].stateNode.current.child, screen, [], {});
  return screen;
}

const isText = ({drawn}: View) => drawn.as === 'Text' || drawn.as === 'TextInput';

const flatten = (style: unknown): Style =>
  Array.isArray(style) ? Object.assign({}, ...style.map(flatten)) : Object(style);

/** What an animation has changed since React drew the view stands in the element alone. */
const animated = (style: CSSStyleDeclaration): Style =>
  Object.fromEntries(
    [...style]
      .map(key => [key, style.getPropertyValue(key)] as const)
      .filter(([, value]) => value.endsWith('px'))
      .map(([key, value]) => [
        key.replace(/-(.)/g, (_, letter) => letter.toUpperCase()),
        Number.parseFloat(value),
      ]),
  );

/** The browser's own box, for what phones lay out by other means. */
function boxAsStyle(element: HTMLElement): Style {
  const shown = getComputedStyle(element);
  const isFree = shown.position === 'absolute' || shown.position === 'fixed';
  const sides = ['marginLeft', 'marginTop', 'marginRight', 'marginBottom'] as const;
  return {
    ...Object.fromEntries(sides.map(side => [side, Number.parseFloat(shown[side])])),
    ...(isFree && {
      position: 'absolute',
      left: Number.parseFloat(shown.left),
      top: Number.parseFloat(shown.top),
    }),
    width: element.offsetWidth ?? element.clientWidth,
    height: element.offsetHeight ?? element.clientHeight,
  };
}

function styleOf({element, drawn}: View): Style {
  if (!drawn.as) return boxAsStyle(element);
  return {...flatten(drawn.style), ...(drawn.isAnimated && animated(element.style))};
}

const yoga = loadYoga().then(loaded => {
  const config = loaded.Config.create();
  // As React Native's YogaLayoutableShadowNode.cpp has it.
  config.setErrata(Errata.All);
  config.setPointScaleFactor(3);
  return {...loaded, newNode: () => loaded.Node.create(config)};
});
type Yoga = Awaited<typeof yoga>;

/** The styles that are words, and what Yoga calls these. */
const WORDS: Record<string, string> = {
  alignContent: 'ALIGN',
  alignItems: 'ALIGN',
  alignSelf: 'ALIGN',
  boxSizing: 'BOX_SIZING',
  flexDirection: 'FLEX_DIRECTION',
  flexWrap: 'WRAP',
  justifyContent: 'JUSTIFY',
  overflow: 'OVERFLOW',
  position: 'POSITION_TYPE',
};
const SIDE =
  /^(margin|padding|border|inset)(?:Inline)?(Left|Top|Right|Bottom|Start|End|Horizontal|Vertical)?(?:Width)?$/;

const capital = (word: string) => word.charAt(0).toUpperCase() + word.slice(1);

function setStyle(yoga: Yoga, node: Node, style: Style): void {
  const set = (name: string, ...values: unknown[]) =>
    Object(node)[`set${capital(name)}`]?.(...values);
  for (const [key, value] of Object.entries(style)) {
    const word = `${WORDS[key]}_${String(value).replaceAll('-', '_').toUpperCase()}`;
    if (word in yoga) set(key === 'position' ? 'positionType' : key, yoga[word as keyof Yoga]);
    // How a browser's scroll view says it.
    else if (key === 'overflowY') node.setOverflow(yoga.OVERFLOW_SCROLL);
    // Any other length is for browsers alone.
    else if (typeof value !== 'number' && !/^(auto|-?[\d.]+%)$/.test(String(value))) continue;
    else if (/gap$/i.test(key))
      set('gap', Gutter[(capital(key.slice(0, -3)) || 'All') as 'All'], value);
    else {
      const isInset = /^(left|top|right|bottom|start|end)$/.test(key);
      const [, kind, side = 'All'] = SIDE.exec(isInset ? `inset${capital(key)}` : key) ?? [];
      if (!kind) set(key, value);
      else set(kind === 'inset' ? 'position' : kind, Edge[side as 'All'], value);
    }
  }
}

const important = (style: object) =>
  Object.entries(style)
    .map(([key, value]) => `;${key}: ${value} !important`)
    .join('');

/** Whatever would keep a text from being as large as it wants. */
const ALONE = important({
  position: 'absolute',
  width: 'max-content',
  height: 'auto',
  'min-width': 0,
  'min-height': 0,
  'max-height': 'none',
  margin: 0,
  padding: 0,
  'border-width': 0,
});

function copyText(element: HTMLElement): HTMLElement {
  const {placeholder, value} = element as HTMLInputElement;
  if (value === undefined) return element.cloneNode(true) as HTMLElement;
  const copy = document.createElement('div');
  const {font, letterSpacing} = getComputedStyle(element);
  Object.assign(copy.style, {font, letterSpacing, whiteSpace: 'pre-wrap'});
  copy.textContent = value || placeholder || ' ';
  return copy;
}

/** A text has the size that the browser gives it, within the width that the phone does. */
function measurer(element: HTMLElement, bench: HTMLElement) {
  let copy: HTMLElement | undefined;
  const measure = (limit: number) => {
    if (!copy) {
      copy = copyText(element);
      copy.style.cssText += ALONE;
      bench.append(copy);
    }
    copy.style.setProperty('max-width', `${limit + 0.02}px`, 'important');
    const {width, height} = copy.getBoundingClientRect();
    // Phones round it up to a whole pixel of the screen.
    return {width: Math.min(limit, Math.ceil(width * 3 - 0.01) / 3), height};
  };
  const known = new Map<number, ReturnType<typeof measure>>();
  return (width: number, widthMode: MeasureMode, height: number, heightMode: MeasureMode) => {
    const limit = widthMode === MeasureMode.Undefined ? 1e5 : width;
    const size = known.get(limit) ?? measure(limit);
    known.set(limit, size);
    return heightMode === MeasureMode.Undefined
      ? size
      : {...size, height: Math.min(size.height, height)};
  };
}

/** Finds the place of every view on a phone. */
function layOut(yoga: Yoga, screen: View): void {
  const bench = document.createElement('div');
  bench.style.cssText = 'position: fixed; inset: 0; contain: strict; visibility: hidden';
  document.body.append(bench);
  const places: [View, Node][] = [];
  const build = (view: View): Node => {
    const node = yoga.newNode();
    places.push([view, node]);
    setStyle(yoga, node, styleOf(view));
    if (isText(view)) node.setMeasureFunc(measurer(view.element, bench));
    for (const [index, child] of view.children.entries()) node.insertChild(build(child), index);
    return node;
  };
  const root = build(screen);
  root.calculateLayout(innerWidth, innerHeight);
  for (const [view, node] of places) view.phone = node.getComputedLayout();
  root.freeRecursive();
  bench.remove();
}

/** How an account or a phone may be set. */
export interface Setting {
  /** The app's own texts in another language. */
  words?: Record<string, string>;
  textScale?: number;
}

/** Changes the texts of the page. Returns what undoes it. */
function apply({words = {}, textScale = 1}: Setting, screen: View): () => void {
  const texts: [Text, string][] = [];
  const walker = document.createTreeWalker(screen.element, NodeFilter.SHOW_TEXT);
  for (let node = walker.nextNode() as Text; node; node = walker.nextNode() as Text)
    if (Object.hasOwn(words, node.data)) texts.push([node, node.data]);
  for (const [node, text] of texts) node.data = words[text] as string;

  const sizes = allOf(screen)
    .filter(view => textScale !== 1 && isText(view))
    .flatMap(({element, drawn}) =>
      [element, ...element.querySelectorAll<HTMLElement>('*')].map(part => {
        const {fontSize, lineHeight} = getComputedStyle(part);
        const factor = Math.min(textScale, drawn.maxFontSizeMultiplier || textScale);
        return {part, css: part.style.cssText, fontSize, lineHeight, factor};
      }),
    );
  for (const {part, fontSize, lineHeight, factor} of sizes) {
    part.style.fontSize = `calc(${fontSize} * ${factor})`;
    part.style.lineHeight = `calc(${lineHeight} * ${factor})`;
  }
  return () => {
    for (const [node, text] of texts) node.data = text;
    for (const {part, css} of sizes) part.style.cssText = css;
  };
}

const allOf = (view: View): View[] => [view, ...view.children.flatMap(allOf)];

function boxHere({element}: View, {element: parent}: View): Box {
  const isWithin = element.offsetParent === parent;
  return {
    left: element.offsetLeft + (isWithin ? parent.clientLeft : -parent.offsetLeft),
    top: element.offsetTop + (isWithin ? parent.clientTop : -parent.offsetTop),
    width: element.offsetWidth,
    height: element.offsetHeight,
  };
}

/** A view that a phone lays out differently. */
export interface Difference {
  owners: string[];
  text: string;
  browser: Box;
  phone: Box;
}

/** The innermost views that differ by more than `limit`: what is around and beside them follows. */
function findDifferences(view: View, parent: View, limit: number): Difference[] {
  const inner = view.children.flatMap(child => findDifferences(child, view, limit));
  if (inner.length > 0) return inner;
  const compare = (one: View, above: View, sides: (keyof Box)[]): Difference[] => {
    const {element, owners, phone} = one;
    const browser = boxHere(one, above);
    return sides.some(side => Math.abs(browser[side] - phone[side]) > limit)
      ? [{owners, text: element.textContent ?? '', browser, phone}]
      : [];
  };
  const resized = compare(view, parent, ['width', 'height']);
  if (resized.length > 0) return resized;
  return view.children.flatMap(child => compare(child, view, ['left', 'top']));
}

/** What differs in each of the settings. It is over before the browser draws, so the app notices nothing. */
export async function compare(settings: Setting[], limit: number): Promise<Difference[][]> {
  const engine = await yoga;
  const screen = readViews();
  return settings.map(setting => {
    const undo = apply(setting, screen);
    layOut(engine, screen);
    const differences = findDifferences(screen, screen, limit);
    undo();
    return differences;
  });
}

const changes: (() => void)[] = [];

/** Shows the page as one with other settings sees it. */
export function put(setting: Setting): void {
  changes.push(apply(setting, readViews()));
}

/** Covers the app with a copy that is laid out as on a phone. */
export async function draw(): Promise<void> {
  const screen = readViews();
  layOut(await yoga, screen);
  const copy = document.body.cloneNode(true) as HTMLElement;
  const copies = [copy, ...copy.querySelectorAll<HTMLElement>('*')];
  const elements = [document.body, ...document.body.querySelectorAll('*')];
  const copyOf = new Map(elements.map((element, index) => [element, copies[index] as HTMLElement]));
  for (const {element, phone} of allOf(screen)) {
    const {clientLeft, clientTop} = element.parentElement as HTMLElement;
    const place = {
      position: 'absolute',
      left: `${phone.left - clientLeft}px`,
      top: `${phone.top - clientTop}px`,
      width: `${phone.width}px`,
      height: `${phone.height}px`,
      margin: 0,
      'min-width': 0,
      'min-height': 0,
      'max-width': 'none',
      'max-height': 'none',
    };
    (copyOf.get(element) as HTMLElement).style.cssText += important(place);
  }
  document.documentElement.append(copy);
  for (const [element, one] of copyOf) one.scrollTo(element.scrollLeft, element.scrollTop);
  document.body.style.opacity = '0';
  changes.push(() => {
    copy.remove();
    document.body.style.opacity = '';
  });
}

/** Leaves the page as it was. */
export function clear(): void {
  for (const undo of changes.splice(0).reverse()) undo();
}
