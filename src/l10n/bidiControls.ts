import type {ReactNode} from 'react';

/** Removes characters that reverse text, because they could make one name look like another. */
export const removeBidiControls = (text: string): string =>
  text.replace(/[\u202a-\u202e\u2066-\u2069]/g, '');

function sanitizeText(children: ReactNode): ReactNode {
  if (typeof children === 'string') return removeBidiControls(children);
  return Array.isArray(children) ? children.map(sanitizeText) : children;
}

/**
 * Applies `removeBidiControls` to the children of a component. Every component that renders text
 * must use this function, because any text can come from a user.
 */
export const sanitizeChildren = ({children}: {children?: ReactNode}) => ({
  children: sanitizeText(children),
});
