import {NavigationContext} from '@react-navigation/native';
import {isValidElement, type ReactNode, use, useEffect, useRef} from 'react';
import {useAppState} from '#/core/device/useAppState';
import {announceToScreenReader} from '#/platform/screenReader';
import {getEmojiName} from '#/ui/emoji/getEmojiName';

type Texts = {title?: ReactNode; subtitle?: ReactNode; label?: string; children?: ReactNode};

/** Returns the text in an element's props, but not text that a component adds while rendering. */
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
 * Announces a text to screen reader users when the text appears or changes while this screen has
 * focus. Pass a new `repeatKey` to announce an unchanged text again. Urgent texts interrupt other
 * announcements. While the app is in the background, texts wait, because Android would otherwise
 * read them over another app.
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
    const previous = lastAnnouncement.current;
    const isUnchanged = previous?.text === text && previous.repeatKey === repeatKey;
    if (isInBackground || isUnchanged) return;
    lastAnnouncement.current = {text, repeatKey};
    // A new screen gets the focus only after its effects have run, so check the focus later.
    queueMicrotask(() => {
      if (text && screen?.isFocused() !== false) announceToScreenReader(text, isUrgent);
    });
  }, [text, repeatKey, isUrgent, isInBackground, screen]);
}
