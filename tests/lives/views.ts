import {StyleSheet} from 'react-native';
import type {ReactTestInstance, ReactTestRenderer} from 'react-test-renderer';

type Props = ReactTestInstance['props'];

/**
 * A part of the screen, as React itself holds it. The test renderer's own search would take a third of
 * an evening.
 */
export interface View {
  /** A name if the phone draws it. */
  type: unknown;
  /** Of mere letters, those. */
  memoizedProps: Props | string | null;
  stateNode: object;
  child: View | null;
  sibling: View | null;
  return: View | null;
}

type Test = (props: Props, view: View) => unknown;

export const propsOf = ({memoizedProps}: View): Props =>
  typeof memoizedProps === 'object' ? (memoizedProps ?? {}) : {};

export const isDrawn = ({type}: View): boolean => typeof type === 'string';

/** All there is on a screen. */
export function wholeOf(screen: ReactTestRenderer): View {
  let view = (screen.root as unknown as {_fiber: View})._fiber;
  while (view.return) view = view.return;
  return (view.stateNode as {current: View}).current;
}

/** Those that fit, in their order; what is skipped isn't searched. */
export function findAll(from: View | undefined, fits: Test, skips?: Test): View[] {
  const found: View[] = [];
  const look = (view: View) => {
    const props = propsOf(view);
    if (fits(props, view)) found.push(view);
    if (skips?.(props, view)) return;
    for (let {child} = view; child; child = child.sibling) look(child);
  };
  if (from) look(from);
  return found;
}

export function textOf({memoizedProps, child}: View): string {
  if (typeof memoizedProps === 'string') return memoizedProps;
  let text = '';
  for (let part = child; part; part = part.sibling) text += textOf(part);
  return text;
}

/** What a button's name may end with: how many have pressed it. */
const AMOUNT = /, [\d,]+$/;

/** What a text says, or what something else is called. */
export function nameOf(view: View): string | undefined {
  if (view.type === 'Text') return textOf(view).trim();
  const {accessibilityLabel, 'aria-label': label = accessibilityLabel} = propsOf(view);
  return isDrawn(view) ? label?.replace(AMOUNT, '') : undefined;
}

/** It lies behind something else, so that nobody can press it. */
export const isCovered: Test = props =>
  props['aria-hidden'] ||
  props.accessibilityElementsHidden ||
  StyleSheet.flatten(props.style)?.display === 'none';

/** Calls the nearest that listens, up from what is touched, unless it is disabled. */
export function touch(view: View, event: string, ...details: unknown[]): void {
  let isEnabled = true;
  for (let at: View | null = view; at; at = at.return) {
    const props = propsOf(at);
    if (isDrawn(at) && props.onStartShouldSetResponder) {
      isEnabled = props.onStartShouldSetResponder();
    }
    if (!props[event] || !isEnabled) continue;
    props[event](...details);
    return;
  }
}
