import {isDesktop} from './desktop';

/** A mouse that has moved less than this with its button down, in pixels, still clicks. */
const MIN_DRAG_DISTANCE = 5;

interface Press {
  list: Element;
  startX: number;
  startOffset: number;
  isDrag: boolean;
}

const isScrollable = (overflow: string) => ['auto', 'scroll'].includes(overflow);
const isHorizontalList = (element: Element) =>
  element.scrollWidth > element.clientWidth && isScrollable(getComputedStyle(element).overflowX);
const isVerticalList = (element: Element) =>
  element.scrollHeight > element.clientHeight && isScrollable(getComputedStyle(element).overflowY);

/** Returns the innermost list that contains the element. */
function findList(element: Element | null, isList: (element: Element) => boolean): Element | null {
  let list = element;
  while (list && !isList(list)) list = list.parentElement;
  return list;
}

const isOnScrollbar = (list: Element, y: number) =>
  y >= list.getBoundingClientRect().top + list.clientTop + list.clientHeight;

/**
 * Lets a mouse drag horizontal lists sideways, as a finger does. Their scrollbars can be far below
 * the visible rows.
 */
function enableDragging(): void {
  let press: Press | undefined;

  const startPress = ({button, target, clientX, clientY}: MouseEvent) => {
    press = undefined;
    if (button !== 0 || !(target instanceof Element) || target.closest('input, textarea')) return;
    const list = findList(target, isHorizontalList);
    if (!list || isOnScrollbar(list, clientY)) return;
    press = {list, startX: clientX, startOffset: list.scrollLeft, isDrag: false};
  };
  const drag = ({clientX, buttons}: MouseEvent) => {
    // If a context menu opens, the browser doesn't report that the button is released.
    if (buttons === 0) press = undefined;
    if (!press) return;
    const distance = clientX - press.startX;
    press.isDrag ||= Math.abs(distance) >= MIN_DRAG_DISTANCE;
    if (press.isDrag) press.list.scrollLeft = press.startOffset - distance;
  };
  const ignoreClick = (event: MouseEvent) => {
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  const endPress = () => {
    if (press?.isDrag) {
      // The browser sends a click right after the drag, which would press a button.
      window.addEventListener('click', ignoreClick, true);
      setTimeout(() => window.removeEventListener('click', ignoreClick, true));
    }
    press = undefined;
  };
  window.addEventListener('mousedown', startPress, true);
  window.addEventListener('mousemove', drag, true);
  window.addEventListener('mouseup', endPress, true);
  // Don't select the texts of the list while it is dragged.
  window.addEventListener('selectstart', event => press && event.preventDefault());
  // The browser would drag a copy of a picture or link instead of moving the list or a zoomed
  // picture. Selected text can still be dragged.
  window.addEventListener('dragstart', event => {
    if (event.target instanceof Element && event.target.closest('img, a')) event.preventDefault();
  });
}

/**
 * The space bar and Page Down scroll the list that was clicked last. If that click opened another
 * screen, the list is covered. Focuses the visible list, so that the key scrolls it.
 */
function focusVisibleList({key}: KeyboardEvent): void {
  if (![' ', 'PageDown', 'PageUp'].includes(key)) return;
  const focused = document.activeElement;
  // After a click on a tab outside of the list, Page Down would scroll nothing.
  const isOnTab =
    key !== ' ' && focused?.matches('[role=tab]') && !findList(focused, isVerticalList);
  if (focused !== document.body && !isOnTab) return;
  // On a new page, the first layer is the `OpeningCover`, and the second one belongs to the list.
  // Ignore deeper layers, because they can belong to a page behind an open dialog.
  const layers = document.elementsFromPoint(innerWidth / 2, innerHeight / 2).slice(0, 2);
  const list = layers.map(layer => findList(layer, isVerticalList)).find(Boolean);
  if (!(list instanceof HTMLElement)) return;
  list.tabIndex = -1;
  list.focus({preventScroll: true});
}

/** On a desktop, lets a mouse drag horizontal lists, and lets keys scroll the visible list. */
export function enableMouseScrolling(): void {
  if (!isDesktop) return;
  enableDragging();
  window.addEventListener('keydown', focusVisibleList, true);
}
