import {NavigationContext} from '@react-navigation/native';
import {isValidElement, type ReactNode, use, useEffect, useRef} from 'react';
import {useAppState} from '#/core/device/useAppState';
import {announceToScreenReader} from '#/platform/screenReader';
import {getEmojiName} from '#/ui/emoji/getEmojiName';

type Texts = {title?: ReactNode; subtitle?: ReactNode; label?: string; children?: ReactNode};

/** The texts in an element, as far as they were given to it. */
function getTextContent(content: ReactNode): string {
  if (Array.isArray(content)) return content.map(getTextContent).join('');
  if (isValidElement<Texts>(content)) {
    const {title, subtitle, label, children} = content.props;
    return [title, subtitle, label && ` ${getEmojiName(label)} `, children]
      .map(getTextContent)
      .filter(Boolean)
      .join(', ');
  }
  return typeof content === 'string' || typeof content === 'number' ? String(content) : '';
}

/**
 * Says a text to those who hear the screen, once it appears and whenever it changes, unless another
 * screen is in front. A new `occasion` has the same text said again. While another app is in front,
 * over which Android would say it, it waits. Nothing can interrupt what is urgent.
 */
export function useScreenReaderAnnouncement(
  content: ReactNode,
  repeatKey?: unknown,
  isUrgent = false,
): void {
  const screen = use(NavigationContext);
  const text = getTextContent(content).replace(/\s+/g, ' ').trim();
  const isInBackground = useAppState() === 'background';
  const lastAnnouncement = useRef<{text: string; repeatKey: unknown}>(undefined);
  useEffect(() => {
    if (
      isInBackground ||
      (lastAnnouncement.current?.text === text && lastAnnouncement.current.repeatKey === repeatKey)
    )
      return;
    lastAnnouncement.current = {text, repeatKey};
    // A navigator opens its next screen only after that has been drawn.
    queueMicrotask(() => {
      if (text && screen?.isFocused() !== false) announceToScreenReader(text, isUrgent);
    });
  }, [text, repeatKey, isUrgent, isInBackground, screen]);
}
