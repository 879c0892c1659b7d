import {StyleSheet} from 'react-native';
import type {ReactTestInstance, ReactTestRenderer} from 'react-test-renderer';

type Props = ReactTestInstance['props'];

/**
 * A part of the screen, as React itself holds it. The test renderer's own search would take a third of
 * an evening.
 */
export interface RenderedView {
  /** A name if the phone draws it. */
  type: unknown;
  /** Of mere letters, those. */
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

/** All there is on a screen. */
export function getRootView(screen: ReactTestRenderer): RenderedView {
  let view = (screen.root as unknown as {_fiber: RenderedView})._fiber;
  while (view.return) view = view.return;
  return (view.stateNode as {current: RenderedView}).current;
}

/** Those that fit, in their order; what is skipped isn't searched. */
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

/** What a button's name may end with: how many have pressed it. */
const COUNT_SUFFIX = /, [\d,]+$/;

/** What a text says, or what something else is called. */
export function getAccessibleName(view: RenderedView): string | undefined {
  if (view.type === 'Text') return getText(view).trim();
  const {accessibilityLabel, 'aria-label': label = accessibilityLabel} = getProps(view);
  return isNativeView(view) ? label?.replace(COUNT_SUFFIX, '') : undefined;
}

/** It lies behind something else, so that nobody can press it. */
export const isHidden: ViewPredicate = props =>
  props['aria-hidden'] ||
  props.accessibilityElementsHidden ||
  StyleSheet.flatten(props.style)?.display === 'none';

/** Calls the nearest that listens, up from what is touched, unless it is disabled. */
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
