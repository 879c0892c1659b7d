import type {ReactElement, ReactNode} from 'react';

/** Many slots take a text, which `set` dresses, or an element, which stands as it is. */
export const renderTextOrElement = (
  content: ReactNode,
  renderText: (text: string | number) => ReactElement,
): ReactNode =>
  typeof content === 'string' || typeof content === 'number' ? renderText(content) : content;
