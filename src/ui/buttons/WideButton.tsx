import type {ComponentProps} from 'react';
import Button from './Button';

/** A button as wide as the column in which it stands; a filled one unless told otherwise. */
export const WideButton = ({variant = 'filled', ...props}: ComponentProps<typeof Button>) => (
  <Button {...props} variant={variant} style={[{alignSelf: 'stretch'}, props.style]} />
);
