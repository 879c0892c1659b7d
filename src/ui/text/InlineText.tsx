import {createContext, type ReactNode, use} from 'react';

/**
 * Whether the surrounding text is displayed in capital letters and needs "İ" instead of "I", as in
 * Turkish. iOS always capitalizes "i" as "I", so the app must replace the letter itself.
 */
export const IsUppercaseContext = createContext(false);

export function dotCapitalI(children: ReactNode): ReactNode {
  if (typeof children === 'string') return children.replace(/i/g, 'İ');
  return Array.isArray(children) ? children.map(dotCapitalI) : children;
}

/**
 * In Turkish uppercase text, a `Text` replaces "i" with "İ" in its children, but not in the output
 * of other components. A component that returns a string must therefore wrap it in `InlineText`.
 */
export const InlineText = ({children}: {children: string}) =>
  use(IsUppercaseContext) ? dotCapitalI(children) : children;
