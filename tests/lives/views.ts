import {StyleSheet} from 'react-native';
import type {ReactTestInstance, ReactTestRenderer} from 'react-test-renderer';

type Props = ReactTestInstance['props'];

/**
 * A node of React's internal tree (a fiber). Searching this tree directly saves a third of a
 * simulation's time compared to the test renderer's own search.
 */
export interface RenderedView {
  /** A string if the view is native. */
  type: unknown;
  /** A string if the view is a piece of text. */
  memoizedProps: Props | string | null;
  stateNode: object;
  child: RenderedView | null;
  sibling: RenderedView | null;
  return: RenderedView | null;
}

type ViewPredicate = (props: Props, view: RenderedView) => unknown;

export const getProps = ({memoizedProps}: RenderedView): Props =>
  typeof memoizedProps === 'object' ? (memoizedProps ?? {}) : {};

export const isNativeView = ({type}: RenderedView): boolean => typeof type === 'string';

/** Returns the root of a screen's view tree. */
export function getRootView(screen: Pick<ReactTestRenderer, 'root'>): RenderedView {
  let view = (screen.root as unknown as {_fiber: RenderedView})._fiber;
  while (view.return) view = view.return;
  return (view.stateNode as {current: RenderedView}).current;
}

/** Returns all matching views in their order on the screen, but no children of skipped views. */
export function findAllViews(
  from: RenderedView | undefined,
  matches: ViewPredicate,
  shouldSkip?: ViewPredicate,
): RenderedView[] {
  const found: RenderedView[] = [];
  const search = (view: RenderedView) => {
    const props = getProps(view);
    if (matches(props, view)) found.push(view);
    if (shouldSkip?.(props, view)) return;
    for (let {child} = view; child; child = child.sibling) search(child);
  };
  if (from) search(from);
  return found;
}

export function getText({memoizedProps, child}: RenderedView): string {
  if (typeof memoizedProps === 'string') return memoizedProps;
  let text = '';
  for (let part = child; part; part = part.sibling) text += getText(part);
  return text;
}

/** The number at the end of some buttons' names, such as the number of likes. */
const COUNT_SUFFIX = /, [\d,]+$/;

/** Returns the content of a text view, or the accessibility label of another native view. */
export function getAccessibleName(view: RenderedView): string | undefined {
  if (view.type === 'Text') return getText(view).trim();
  const {accessibilityLabel, 'aria-label': label = accessibilityLabel} = getProps(view);
  return isNativeView(view) ? label?.replace(COUNT_SUFFIX, '') : undefined;
}

/** Whether a view is covered or invisible, so that nobody can press it. */
export const isHidden: ViewPredicate = props =>
  props['aria-hidden'] ||
  props.accessibilityElementsHidden ||
  StyleSheet.flatten(props.style)?.display === 'none';

/** Calls the event handler of a view or of its nearest ancestor that has an enabled handler. */
export function fireViewEvent(view: RenderedView, event: string, ...args: unknown[]): void {
  let isEnabled = true;
  for (let target: RenderedView | null = view; target; target = target.return) {
    const props = getProps(target);
    if (isNativeView(target) && props.onStartShouldSetResponder) {
      isEnabled = props.onStartShouldSetResponder();
    }
    if (!props[event] || !isEnabled) continue;
    props[event](...args);
    return;
  }
}
