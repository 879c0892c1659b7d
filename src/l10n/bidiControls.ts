import type {ReactNode} from 'react';

/** Without the signs that turn round what follows them: a name would read as another's. */
export const removeBidiControls = (text: string): string =>
  text.replace(/[\u202a-\u202e\u2066-\u2069]/g, '');

function sanitizeText(children: ReactNode): ReactNode {
  if (typeof children === 'string') return removeBidiControls(children);
  return Array.isArray(children) ? children.map(sanitizeText) : children;
}

/** For every view that draws text, since anybody may have written it. */
export const sanitizeChildren = ({children}: {children?: ReactNode}) => ({
  children: sanitizeText(children),
});
