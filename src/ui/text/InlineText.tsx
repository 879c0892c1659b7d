import {createContext, type ReactNode, use} from 'react';

/** Whether an "i" is about to lose its dot: iPhones write "I" for its capital in every language. */
export const IsUppercaseContext = createContext(false);

export function dotCapitalI(children: ReactNode): ReactNode {
  if (typeof children === 'string') return children.replace(/i/g, 'İ');
  return Array.isArray(children) ? children.map(dotCapitalI) : children;
}

/** Bare text from a view of its own, which the text around it can't read. */
export const InlineText = ({children}: {children: string}) =>
  use(IsUppercaseContext) ? dotCapitalI(children) : children;
