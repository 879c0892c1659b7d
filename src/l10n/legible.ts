import type {ReactNode} from 'react';

/** Without the signs that turn round what follows them: a name would read as another's. */
export const withoutTurns = (text: string): string =>
  text.replace(/[\u202a-\u202e\u2066-\u2069]/g, '');

function legible(children: ReactNode): ReactNode {
  if (typeof children === 'string') return withoutTurns(children);
  return Array.isArray(children) ? children.map(legible) : children;
}

/** For every view that draws text, since anybody may have written it. */
export const legibly = ({children}: {children?: ReactNode}) => ({children: legible(children)});
