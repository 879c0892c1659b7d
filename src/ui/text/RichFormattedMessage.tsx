import type {ElementType, ReactNode} from 'react';
import {FormattedMessage} from 'react-intl';
import type {Values} from '#/l10n/safeMessages';
import type {Message} from '#/l10n/sharedMessages';
import Text from './Text';

const bold = (content: ReactNode[]) => <Text weight="bold">{content}</Text>;

/**
 * Renders `<b>` and `<strong>` in messages as bold text. `RichFormattedMessage` adds these values
 * automatically. Callers of `formatMessage` must pass these values themselves.
 */
export const defaultValues = {strong: bold, b: bold};

interface Props extends Message {
  values?: Values;
  tagName?: ElementType;
  children?: (nodes: ReactNode[]) => ReactNode;
}

/** A `FormattedMessage` that supports `<b>` and `<strong>`. `values` can define more tags. */
export const RichFormattedMessage = ({values, ...rest}: Props) => (
  <FormattedMessage {...rest} values={{...defaultValues, ...values}} />
);
