import {NavigationContext} from '@react-navigation/native';
import {isValidElement, type ReactNode, use, useEffect} from 'react';
import {appState} from '#/platform/appState';
import {say} from '#/platform/screenReader';
import {nameOfEmoji} from '#/ui/emoji/nameOfEmoji';

type Texts = {title?: ReactNode; subtitle?: ReactNode; label?: string; children?: ReactNode};

/** The texts in an element, as far as they were given to it. */
function wordsOf(content: ReactNode): string {
  if (Array.isArray(content)) return content.map(wordsOf).join('');
  if (isValidElement<Texts>(content)) {
    const {title, subtitle, label, children} = content.props;
    return [title, subtitle, label && ` ${nameOfEmoji(label)} `, children]
      .map(wordsOf)
      .filter(Boolean)
      .join(', ');
  }
  return typeof content === 'string' || typeof content === 'number' ? String(content) : '';
}

/**
 * Says a text to those who hear the screen, once it appears and whenever it changes, unless another
 * screen or app is in front. A new `occasion` has the same text said again.
 */
export function useSpoken(content: ReactNode, occasion?: unknown): void {
  const screen = use(NavigationContext);
  const text = wordsOf(content).replace(/\s+/g, ' ').trim();
  // biome-ignore lint/correctness/useExhaustiveDependencies: these say when it is news
  useEffect(() => {
    if (!text) return;
    // A navigator opens its next screen only after that has been drawn.
    queueMicrotask(() => {
      // Android would say it over another app.
      const isInFront = screen?.isFocused() !== false && appState.current() !== 'background';
      if (isInFront) say(text);
    });
  }, [text, occasion]);
}
