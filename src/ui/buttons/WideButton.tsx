import type {ComponentProps} from 'react';
import Button from './Button';

/** A button that fills the width of its parent. */
export const WideButton = ({variant = 'filled', ...props}: ComponentProps<typeof Button>) => (
  <Button {...props} variant={variant} style={[{alignSelf: 'stretch'}, props.style]} />
);
