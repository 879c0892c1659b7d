import {processColor, StyleSheet} from 'react-native';

/** A native view as the renderer holds it. */
export interface Drawn {
  type: string;
  props: Record<string, unknown>;
  children: (Drawn | string)[] | null;
}

const KNOWN: Record<string, unknown> =
  // biome-ignore lint/suspicious/noReactNativeDeepImports: nothing else lists the styles
  require('react-native/Libraries/Components/View/ReactNativeStyleAttributes').default;

const HOLDS_TEXT = /^(RCT(Virtual)?)?Text$|TextInput/;
const LENGTH =
  /^((min|max)?(width|height)|top|bottom|left|right|start|end|flexBasis|(row|column)?gap|(margin|padding|inset).*|border.*Radius)$/i;
const NUMBER =
  /^(flex(Grow|Shrink)?|opacity|zIndex|elevation|fontSize|lineHeight|letterSpacing|border.*Width|shadow(Opacity|Radius)|textShadowRadius)$/;
const ALIGNED = 'flex-start flex-end center';
const SPREAD = 'space-between space-around space-evenly';
const CHOICES: Record<string, string> = {
  alignContent: `${ALIGNED} ${SPREAD} stretch`,
  alignItems: `${ALIGNED} stretch baseline`,
  alignSelf: `${ALIGNED} stretch baseline auto`,
  borderStyle: 'solid dotted dashed',
  display: 'none flex contents',
  flexDirection: 'row row-reverse column column-reverse',
  flexWrap: 'wrap nowrap wrap-reverse',
  fontStyle: 'normal italic',
  fontWeight: 'normal bold 100 200 300 400 500 600 700 800 900',
  justifyContent: `${ALIGNED} ${SPREAD}`,
  overflow: 'visible hidden scroll',
  pointerEvents: 'auto none box-none box-only',
  position: 'absolute relative static',
  textAlign: 'auto left right center justify',
  textTransform: 'none uppercase lowercase capitalize',
  verticalAlign: 'auto top bottom middle',
};

const isLength = (value: unknown) =>
  Number.isFinite(value) || /^(auto|-?[\d.]+%)$/.test(String(value));

function isTransform([name, value]: [string, unknown]): boolean {
  if (/^(rotate|skew)/.test(name)) return /^-?[\d.e-]+(deg|rad)$/.test(String(value));
  if (name.startsWith('translate')) return [value].flat().every(isLength);
  return [value].flat().every(Number.isFinite);
}

function takes(name: string, value: unknown): boolean {
  if (!(name in KNOWN)) return false;
  if (name in CHOICES) return `${CHOICES[name]}`.split(' ').includes(String(value));
  if (/color$/i.test(name)) return processColor(value as string) != null;
  if (NUMBER.test(name)) return Number.isFinite(value);
  if (LENGTH.test(name)) return isLength(value);
  if (name === 'transform' && Array.isArray(value)) {
    return value.flatMap(step => Object.entries(step)).every(isTransform);
  }
  return !Number.isNaN(value);
}

const looked = new WeakSet<object>();

function styleFaults({type, props}: Drawn): string[] {
  return [props.style, props.contentContainerStyle].flatMap(style => {
    if (typeof style !== 'object' || !style || looked.has(style)) return [];
    looked.add(style);
    return Object.entries(StyleSheet.flatten(style) ?? {})
      .filter(([name, value]) => value != null && !takes(name, value))
      .map(([name, value]) => `A ${type} can't take ${name}: ${JSON.stringify(value)}`);
  });
}

/** The zone of this check has no name but "GMT+1". */
const CUT_ZONE = /\d GMT(?!\+)/;

const isText = (child: Drawn | string) => typeof child === 'string';
const isUnheard = ({props}: Drawn) =>
  props['aria-hidden'] ||
  props.accessibilityElementsHidden ||
  props.importantForAccessibility === 'no-hide-descendants';

/** What a screen reader reads out for a view. */
function nameOf({props, children}: Drawn): string {
  const own = props.accessibilityLabel ?? props['aria-label'] ?? props.placeholder;
  if (own) return String(own);
  return (children ?? []).map(child => (isText(child) ? child : nameOf(child))).join('');
}

/** What can be pressed and isn't told, or stands in a view that is told as one thing. */
export function touchFaults(view: Drawn, outer?: string): string[] {
  const {type, props, children} = view;
  if (isUnheard(view)) return [];
  const isTouchable = Boolean(props.onClick) && props.accessible !== false;
  const name = isTouchable || props.accessible ? nameOf(view).trim() : '';
  const role = props.accessibilityRole ?? props.role;
  const faults = isTouchable && [
    !name && `A ${role} that can be pressed has no name`,
    !role && !type.includes('TextInput') && `"${name}" can be pressed and has no role`,
    outer && `"${name}" can be pressed and stands in "${outer}"`,
  ];
  const inside = (children ?? []).flatMap(child =>
    isText(child) ? [] : touchFaults(child, name || outer),
  );
  return [...(faults || []), ...inside].filter(fault => typeof fault === 'string');
}

/** What a browser forgives in these views and a phone doesn't. */
export function viewFaults(view: Drawn): string[] {
  const inside = (view.children ?? []).flatMap(child => {
    if (typeof child !== 'string') return viewFaults(child);
    if (CUT_ZONE.test(child)) return `"${child}" names the wrong zone`;
    return HOLDS_TEXT.test(view.type) ? [] : `"${child}" stands in a ${view.type}, not in a Text`;
  });
  return [...styleFaults(view), ...inside];
}

/**
 * How many views in front would scroll up at a tap on an iPhone's clock, which does so for one alone. Of
 * a stack only the last screen is there, and what stands in none comes and goes.
 */
export function clockTakers({type, props, children}: Drawn, isInStack = false): number {
  const isStack = type === 'RNSScreenStack';
  const isTaker = isInStack && type === 'RCTScrollView' && props.scrollsToTop !== false;
  return (children ?? [])
    .slice(isStack ? -1 : 0)
    .reduce(
      (count, child) => count + (isText(child) ? 0 : clockTakers(child, isInStack || isStack)),
      Number(isTaker),
    );
}
