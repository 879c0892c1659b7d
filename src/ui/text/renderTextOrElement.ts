import type {ReactElement, ReactNode} from 'react';

/** Renders a string or number with `renderText`, and returns an element unchanged. */
export const renderTextOrElement = (
  content: ReactNode,
  renderText: (text: string | number) => ReactElement,
): ReactNode =>
  typeof content === 'string' || typeof content === 'number' ? renderText(content) : content;
