// Runs in the app's page. Calculates the page's layout again with Yoga, the layout engine of
// phones, to find differences from the browser's layout.
import {Edge, Errata, Gutter, loadYoga, MeasureMode, type Node} from 'yoga-layout/load';

/** React's internal object for a component or a DOM element. */
interface Fiber {
  type: unknown;
  child: Fiber | null;
  sibling: Fiber | null;
  stateNode: unknown;
  memoizedProps: Pick<DrawnComponent, 'style' | 'maxFontSizeMultiplier'> | null;
}

/** The React Native component that has rendered an element, with the props that matter here. */
interface DrawnComponent {
  as?: 'View' | 'Text' | 'TextInput';
  style?: unknown;
  maxFontSizeMultiplier?: number | null;
  isAnimated?: boolean;
}

export type Box = Record<'left' | 'top' | 'width' | 'height', number>;

interface View {
  element: HTMLElement;
  /** The names of the components that contain this view, the nearest first. */
  owners: string[];
  drawn: DrawnComponent;
  children: View[];
  /** The view's position in its parent and its size, as calculated for a phone. */
  phone: Box;
}

type Style = Record<string, unknown>;

const NOWHERE: Box = {left: 0, top: 0, width: 0, height: 0};

function getComponentName(type: unknown): string {
  const {displayName, name, render} = Object(type);
  return displayName ?? name ?? (render ? getComponentName(render) : '');
}

/** Reads the tree of all views on the screen. Leaves out tabs that are covered by another. */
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

  function readFibers(
    first: Fiber | null,
    parent: View,
    owners: string[],
    drawn: DrawnComponent,
  ): void {
    for (let fiber = first; fiber; fiber = fiber.sibling) {
      const {child, memoizedProps, stateNode, type} = fiber;
      if (stateNode instanceof Element) {
        addView(stateNode as HTMLElement, child, parent, owners, drawn);
        continue;
      }
      const name = getComponentName(type);
      // A dialog is rendered in a portal, and fills the whole screen.
      const isPortal = Object.hasOwn(Object(stateNode), 'containerInfo');
      // Skip what React Native uses internally, because its names don't help in a report.
      const childOwners = name && !drawn.as ? [name, ...owners] : owners;
      const isAnimated = drawn.isAnimated || name.startsWith('AnimatedComponent');
      const isNativeComponent = name === 'View' || name === 'Text' || name === 'TextInput';
      const childDrawn: DrawnComponent = isNativeComponent
        ? {...memoizedProps, as: name, isAnimated}
        : {...drawn, isAnimated};
      readFibers(child, isPortal ? screen : parent, childOwners, childDrawn);
    }
  }

  function addView(
    element: HTMLElement,
    childFiber: Fiber | null,
    parent: View,
    owners: string[],
    drawn: DrawnComponent,
  ): void {
    const {display, position} = getComputedStyle(element);
    if (display === 'none' || element.dataset.testid === 'coveredTab') return;
    if (display === 'contents') {
      readFibers(childFiber, parent, owners, {});
      return;
    }
    const isSwitch = owners[1] === 'Switch';
    const componentStyle = isSwitch || position === 'fixed' ? {} : drawn;
    const view: View = {element, owners, drawn: componentStyle, children: [], phone: NOWHERE};
    parent.children.push(view);
    const isLeaf = isText(view) || isSwitch || owners[1] === 'ExpoImage';
    if (!isLeaf && element instanceof HTMLElement) readFibers(childFiber, view, owners, {});
  }

  readFibers(container[key].stateNode.current.child, screen, [], {});
  return screen;
}

const isText = ({drawn}: View) => drawn.as === 'Text' || drawn.as === 'TextInput';

const flatten = (style: unknown): Style =>
  Array.isArray(style) ? Object.assign({}, ...style.map(flatten)) : Object(style);

/** Returns the styles that an animation has set. It changes only the element, not React's props. */
const getAnimatedStyle = (style: CSSStyleDeclaration): Style =>
  Object.fromEntries(
    [...style]
      .map(key => [key, style.getPropertyValue(key)] as const)
      .filter(([, value]) => value.endsWith('px'))
      .map(([key, value]) => [
        key.replace(/-(.)/g, (_, letter) => letter.toUpperCase()),
        Number.parseFloat(value),
      ]),
  );

/** Returns the browser's position and size, for elements that phones don't lay out with Yoga. */
function getBoxStyle(element: HTMLElement): Style {
  const computedStyle = getComputedStyle(element);
  const isPositioned = computedStyle.position === 'absolute' || computedStyle.position === 'fixed';
  const sides = ['marginLeft', 'marginTop', 'marginRight', 'marginBottom'] as const;
  return {
    ...Object.fromEntries(sides.map(side => [side, Number.parseFloat(computedStyle[side])])),
    ...(isPositioned && {
      position: 'absolute',
      left: Number.parseFloat(computedStyle.left),
      top: Number.parseFloat(computedStyle.top),
    }),
    width: element.offsetWidth ?? element.clientWidth,
    height: element.offsetHeight ?? element.clientHeight,
  };
}

function getStyle({element, drawn}: View): Style {
  if (!drawn.as) return getBoxStyle(element);
  return {...flatten(drawn.style), ...(drawn.isAnimated && getAnimatedStyle(element.style))};
}

const yoga = loadYoga().then(loaded => {
  const config = loaded.Config.create();
  // These are React Native's own settings, from its file YogaLayoutableShadowNode.cpp.
  config.setErrata(Errata.All);
  config.setPointScaleFactor(3);
  return {...loaded, newNode: () => loaded.Node.create(config)};
});
type Yoga = Awaited<typeof yoga>;

/** Styles with named values, and the start of Yoga's constants for them, such as ALIGN_CENTER. */
const YOGA_ENUMS: Record<string, string> = {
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

const capitalize = (word: string) => word.charAt(0).toUpperCase() + word.slice(1);

/** Calls, for example, `node.setWidth`. Yoga has no such function for styles that it ignores. */
const callSetter = (node: Node, name: string, ...values: unknown[]) =>
  Object(node)[`set${capitalize(name)}`]?.(...values);

/** Whether Yoga supports a length. All other units are only for browsers. */
const isYogaLength = (value: unknown): boolean =>
  typeof value === 'number' || /^(auto|-?[\d.]+%)$/.test(String(value));

function setLength(node: Node, key: string, value: unknown): void {
  if (/gap$/i.test(key)) {
    const gutter = capitalize(key.slice(0, -'gap'.length)) || 'All';
    callSetter(node, 'gap', Gutter[gutter as 'All'], value);
    return;
  }
  const isInset = /^(left|top|right|bottom|start|end)$/.test(key);
  const [, kind, side = 'All'] = SIDE.exec(isInset ? `inset${capitalize(key)}` : key) ?? [];
  if (!kind) callSetter(node, key, value);
  else callSetter(node, kind === 'inset' ? 'position' : kind, Edge[side as 'All'], value);
}

function setStyle(yoga: Yoga, node: Node, style: Style): void {
  for (const [key, value] of Object.entries(style)) {
    const constant = `${YOGA_ENUMS[key]}_${String(value).replaceAll('-', '_').toUpperCase()}`;
    if (constant in yoga) {
      callSetter(node, key === 'position' ? 'positionType' : key, yoga[constant as keyof Yoga]);
    } else if (key === 'overflowY') {
      // In browsers, scroll views have this style instead of `overflow`.
      node.setOverflow(yoga.OVERFLOW_SCROLL);
    } else if (isYogaLength(value)) setLength(node, key, value);
  }
}

const toImportantCss = (style: object) =>
  Object.entries(style)
    .map(([key, value]) => `;${key}: ${value} !important`)
    .join('');

/** Removes every style that limits the size of a text, so that its natural size can be measured. */
const UNCONSTRAINED_TEXT_CSS = toImportantCss({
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

/** Creates the function with which Yoga asks for a text's size. The browser measures the text. */
function createMeasureFunction(element: HTMLElement, measuringContainer: HTMLElement) {
  let copy: HTMLElement | undefined;
  const measure = (limit: number) => {
    if (!copy) {
      copy = copyText(element);
      copy.style.cssText += UNCONSTRAINED_TEXT_CSS;
      measuringContainer.append(copy);
    }
    copy.style.setProperty('max-width', `${limit + 0.02}px`, 'important');
    const {width, height} = copy.getBoundingClientRect();
    // Phones round the width up to the next pixel. They have 3 pixels per point.
    return {width: Math.min(limit, Math.ceil(width * 3 - 0.01) / 3), height};
  };
  const sizesByWidth = new Map<number, ReturnType<typeof measure>>();
  return (width: number, widthMode: MeasureMode, height: number, heightMode: MeasureMode) => {
    const limit = widthMode === MeasureMode.Undefined ? 1e5 : width;
    const size = sizesByWidth.get(limit) ?? measure(limit);
    sizesByWidth.set(limit, size);
    return heightMode === MeasureMode.Undefined
      ? size
      : {...size, height: Math.min(size.height, height)};
  };
}

/** Calculates the position and size of every view on a phone. */
function calculateLayout(yoga: Yoga, screen: View): void {
  const measuringContainer = document.createElement('div');
  measuringContainer.style.cssText =
    'position: fixed; inset: 0; contain: strict; visibility: hidden';
  document.body.append(measuringContainer);
  const nodes: [View, Node][] = [];
  const createNode = (view: View): Node => {
    const node = yoga.newNode();
    nodes.push([view, node]);
    setStyle(yoga, node, getStyle(view));
    if (isText(view)) node.setMeasureFunc(createMeasureFunction(view.element, measuringContainer));
    for (const [index, child] of view.children.entries())
      node.insertChild(createNode(child), index);
    return node;
  };
  const root = createNode(screen);
  root.calculateLayout(innerWidth, innerHeight);
  for (const [view, node] of nodes) view.phone = node.getComputedLayout();
  root.freeRecursive();
  measuringContainer.remove();
}

/** The language and text size with which the layouts are compared. */
export interface DisplaySetting {
  /** The app's texts in another language, keyed by the English text. */
  translations?: Record<string, string>;
  textScale?: number;
}

/** Changes the language and size of the page's texts. Returns a function that undoes this. */
function applySetting(
  {translations = {}, textScale = 1}: DisplaySetting,
  screen: View,
): () => void {
  const texts: [Text, string][] = [];
  const walker = document.createTreeWalker(screen.element, NodeFilter.SHOW_TEXT);
  for (let node = walker.nextNode() as Text; node; node = walker.nextNode() as Text)
    if (Object.hasOwn(translations, node.data)) texts.push([node, node.data]);
  for (const [node, text] of texts) node.data = translations[text] as string;

  const sizes = getAllViews(screen)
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

const getAllViews = (view: View): View[] => [view, ...view.children.flatMap(getAllViews)];

function getBrowserBox({element}: View, {element: parent}: View): Box {
  const isWithin = element.offsetParent === parent;
  return {
    left: element.offsetLeft + (isWithin ? parent.clientLeft : -parent.offsetLeft),
    top: element.offsetTop + (isWithin ? parent.clientTop : -parent.offsetTop),
    width: element.offsetWidth,
    height: element.offsetHeight,
  };
}

/** A view whose layout differs between browsers and phones. */
export interface Difference {
  owners: string[];
  text: string;
  browser: Box;
  phone: Box;
}

/**
 * Returns the views that differ by more than `limit` pixels. Includes only the innermost ones,
 * because they usually cause the differences of the views around them.
 */
function findDifferences(view: View, parent: View, limit: number): Difference[] {
  const childDifferences = view.children.flatMap(child => findDifferences(child, view, limit));
  if (childDifferences.length > 0) return childDifferences;
  const compareBoxes = (child: View, parentView: View, sides: (keyof Box)[]): Difference[] => {
    const {element, owners, phone} = child;
    const browser = getBrowserBox(child, parentView);
    return sides.some(side => Math.abs(browser[side] - phone[side]) > limit)
      ? [{owners, text: element.textContent ?? '', browser, phone}]
      : [];
  };
  const sizeDifferences = compareBoxes(view, parent, ['width', 'height']);
  if (sizeDifferences.length > 0) return sizeDifferences;
  return view.children.flatMap(child => compareBoxes(child, view, ['left', 'top']));
}

/** Returns the differences for each setting. The page is restored before the browser redraws it. */
export async function compareLayouts(
  settings: DisplaySetting[],
  limit: number,
): Promise<Difference[][]> {
  const engine = await yoga;
  const screen = readViews();
  return settings.map(setting => {
    const undo = applySetting(setting, screen);
    calculateLayout(engine, screen);
    const differences = findDifferences(screen, screen, limit);
    undo();
    return differences;
  });
}

/** Returns how far the element still moves up if everything around it is scrolled to its end. */
function getRemainingScroll({parentElement}: Element): number {
  if (!parentElement) return 0;
  const {scrollHeight, clientHeight, scrollTop} = parentElement;
  const canScroll = /auto|scroll/.test(getComputedStyle(parentElement).overflowY);
  return (
    (canScroll ? scrollHeight - clientHeight - scrollTop : 0) + getRemainingScroll(parentElement)
  );
}

/**
 * Returns the names of buttons that always end less than `inset` pixels above the bottom of the
 * screen. Empty buttons are ignored, because the backdrop of a sheet fills the whole screen. So are
 * the tabs of the tab bar, which aren't buttons. They are taller than their icons on purpose.
 */
export function findButtonsAtBottomEdge(inset: number): string[] {
  const selector = '[role=button]:not(:empty, [inert] *, [aria-hidden=true] *)';
  return [...document.querySelectorAll(selector)]
    .filter(button => {
      const bottom = button.getBoundingClientRect().bottom - getRemainingScroll(button);
      return button.checkVisibility() && Math.floor(bottom) > innerHeight - inset;
    })
    .map(button => button.ariaLabel ?? button.textContent ?? '');
}

const undoFunctions: (() => void)[] = [];

/** Shows the page with another language or text size, until `restorePage` is called. */
export function showSetting(setting: DisplaySetting): void {
  undoFunctions.push(applySetting(setting, readViews()));
}

/** Covers the app with a copy that has a phone's layout, until `restorePage` is called. */
export async function showPhoneLayout(): Promise<void> {
  const screen = readViews();
  calculateLayout(await yoga, screen);
  const copy = document.body.cloneNode(true) as HTMLElement;
  const copies = [copy, ...copy.querySelectorAll<HTMLElement>('*')];
  const elements = [document.body, ...document.body.querySelectorAll('*')];
  const copyOf = new Map(elements.map((element, index) => [element, copies[index] as HTMLElement]));
  for (const {element, phone} of getAllViews(screen)) {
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
    (copyOf.get(element) as HTMLElement).style.cssText += toImportantCss(place);
  }
  document.documentElement.append(copy);
  for (const [element, copiedElement] of copyOf)
    copiedElement.scrollTo(element.scrollLeft, element.scrollTop);
  document.body.style.opacity = '0';
  undoFunctions.push(() => {
    copy.remove();
    document.body.style.opacity = '';
  });
}

/** Undoes `showSetting` and `showPhoneLayout`. */
export function restorePage(): void {
  for (const undo of undoFunctions.splice(0).reverse()) undo();
}
