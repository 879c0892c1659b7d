import {Platform, processColor, StyleSheet} from 'react-native';

/** A native view in the test renderer's output. */
export interface NativeView {
  type: string;
  props: Record<string, unknown>;
  children: (NativeView | string)[] | null;
}

const KNOWN_STYLES: Record<string, unknown> =
  // biome-ignore lint/suspicious/noReactNativeDeepImports: only this module lists all styles
  require('react-native/Libraries/Components/View/ReactNativeStyleAttributes').default;

const TEXT_VIEW_TYPES = /^(RCT(Virtual)?)?Text$|TextInput/;
const LENGTH =
  /^((min|max)?(width|height)|top|bottom|left|right|start|end|flexBasis|(row|column)?gap|(margin|padding|inset).*|border.*Radius)$/i;
const NUMBER =
  /^(flex(Grow|Shrink)?|opacity|zIndex|elevation|fontSize|lineHeight|letterSpacing|border.*Width|shadow(Opacity|Radius)|textShadowRadius)$/;
const ALIGN_VALUES = 'flex-start flex-end center';
const SPACE_VALUES = 'space-between space-around space-evenly';
const CHOICES: Record<string, string> = {
  alignContent: `${ALIGN_VALUES} ${SPACE_VALUES} stretch`,
  alignItems: `${ALIGN_VALUES} stretch baseline`,
  alignSelf: `${ALIGN_VALUES} stretch baseline auto`,
  borderStyle: 'solid dotted dashed',
  display: 'none flex contents',
  flexDirection: 'row row-reverse column column-reverse',
  flexWrap: 'wrap nowrap wrap-reverse',
  fontStyle: 'normal italic',
  fontWeight: 'normal bold 100 200 300 400 500 600 700 800 900',
  justifyContent: `${ALIGN_VALUES} ${SPACE_VALUES}`,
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

function isValidStyle(name: string, value: unknown): boolean {
  if (!(name in KNOWN_STYLES)) return false;
  if (name in CHOICES) return `${CHOICES[name]}`.split(' ').includes(String(value));
  if (/color$/i.test(name)) return processColor(value as string) != null;
  if (NUMBER.test(name)) return Number.isFinite(value);
  if (LENGTH.test(name)) return isLength(value);
  if (name === 'transform' && Array.isArray(value)) {
    return value.flatMap(step => Object.entries(step)).every(isTransform);
  }
  return !Number.isNaN(value);
}

const checkedStyles = new WeakSet<object>();

function findStyleFaults({type, props}: NativeView): string[] {
  return [props.style, props.contentContainerStyle].flatMap(style => {
    if (typeof style !== 'object' || !style || checkedStyles.has(style)) return [];
    checkedStyles.add(style);
    return Object.entries(StyleSheet.flatten(style) ?? {})
      .filter(([name, value]) => value != null && !isValidStyle(name, value))
      .map(
        ([name, value]) => `A ${type} doesn't support the style ${name}: ${JSON.stringify(value)}`,
      );
  });
}

/** Finds time zones that are cut short. In the tests' time zone, the full name is "GMT+1". */
const TRUNCATED_TIME_ZONE = /\d GMT(?!\+)/;

const isText = (child: NativeView | string) => typeof child === 'string';
const isHiddenFromScreenReader = ({props}: NativeView) =>
  props['aria-hidden'] ||
  props.accessibilityElementsHidden ||
  props.importantForAccessibility === 'no-hide-descendants';

/** Returns the text that a screen reader reads aloud for a view. */
function getAccessibleName({props, children}: NativeView): string {
  const label = props.accessibilityLabel ?? props['aria-label'] ?? props.placeholder;
  if (label) return String(label);
  return (children ?? []).map(child => (isText(child) ? child : getAccessibleName(child))).join('');
}

/**
 * Finds touchable views that screen readers can't use, because they have no name or role or are
 * inside another accessible view.
 */
export function findTouchFaults(view: NativeView, parentName?: string): string[] {
  const {type, props, children} = view;
  if (isHiddenFromScreenReader(view)) return [];
  const isTouchable = Boolean(props.onClick) && props.accessible !== false;
  const name = isTouchable || props.accessible ? getAccessibleName(view).trim() : '';
  const role = props.accessibilityRole ?? props.role;
  const faults = isTouchable && [
    !name && `A touchable ${role} has no name`,
    !role && !type.includes('TextInput') && `The touchable view "${name}" has no role`,
    parentName && `The touchable view "${name}" is inside the accessible view "${parentName}"`,
  ];
  const childFaults = (children ?? []).flatMap(child =>
    isText(child) ? [] : findTouchFaults(child, name || parentName),
  );
  return [...(faults || []), ...childFaults].filter(fault => typeof fault === 'string');
}

/** The types of views that screen readers skip unless they are accessible or have a label. */
const SILENT_VIEW_TYPES = /^(View|Image|.*ExpoImage)$/;

/**
 * Finds labels that phones don't announce. React Native creates no native view for a view that has
 * only a label, and an iPhone announces only accessible views and the labels inside them.
 */
export function findLabelFaults(view: NativeView, isInAccessibleView = false): string[] {
  const {type, props, children} = view;
  if (isHiddenFromScreenReader(view)) return [];
  const label = props.accessibilityLabel ?? props['aria-label'];
  const isAccessible = isInAccessibleView || Boolean(props.accessible);
  const isLost =
    (type === 'View' && !props.accessible && props.collapsable !== false) ||
    (Platform.OS === 'ios' && !isAccessible);
  const fault = `Phones don't announce the label "${label}" of a ${type}`;
  const childFaults = (children ?? []).flatMap(child =>
    isText(child) ? [] : findLabelFaults(child, isAccessible),
  );
  return label && isLost && SILENT_VIEW_TYPES.test(type) ? [fault, ...childFaults] : childFaults;
}

/** Finds styles and texts that work in a browser but not on a phone. */
export function findViewFaults(view: NativeView): string[] {
  const childFaults = (view.children ?? []).flatMap(child => {
    if (typeof child !== 'string') return findViewFaults(child);
    if (TRUNCATED_TIME_ZONE.test(child)) return `"${child}" contains the wrong time zone`;
    return TEXT_VIEW_TYPES.test(view.type)
      ? []
      : `"${child}" is inside a ${view.type} instead of a Text`;
  });
  return [...findStyleFaults(view), ...childFaults];
}

/**
 * Counts the views that would scroll up if the player tapped an iPhone's status bar. iPhones do
 * this only if there is exactly one such view. In a stack of screens, only the last screen counts.
 * Views outside a stack are ignored, because they are visible only for a short time.
 */
export function countScrollToTopViews(
  {type, props, children}: NativeView,
  isInStack = false,
): number {
  const isStack = type === 'RNSScreenStack';
  const scrollsToTop = isInStack && type === 'RCTScrollView' && props.scrollsToTop !== false;
  return (children ?? [])
    .slice(isStack ? -1 : 0)
    .reduce(
      (count, child) =>
        count + (isText(child) ? 0 : countScrollToTopViews(child, isInStack || isStack)),
      Number(scrollsToTop),
    );
}
