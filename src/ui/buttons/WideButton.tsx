import type {ComponentProps} from 'react';
import Button from './Button';

/** A button as wide as the column in which it stands. */
export const WideButton = (props: ComponentProps<typeof Button>) => (
  <Button {...props} style={[{alignSelf: 'stretch'}, props.style]} />
);
