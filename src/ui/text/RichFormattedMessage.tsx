import type {ElementType, ReactNode} from 'react';
import {FormattedMessage} from 'react-intl';
import type {Values} from '#/l10n/safeMessages';
import type {Message} from '#/l10n/sharedMessages';
import Text from './Text';

const bold = (content: ReactNode[]) => <Text weight="bold">{content}</Text>;

/** Draws what a text marks as bold. Whoever formats texts alone puts these below the own values. */
export const defaultValues = {strong: bold, b: bold};

interface Props extends Message {
  values?: Values;
  tagName?: ElementType;
  children?: (nodes: ReactNode[]) => ReactNode;
}

/** A message with bold passages, and any other tags that the caller knows how to draw. */
export const RichFormattedMessage = ({values, ...rest}: Props) => (
  <FormattedMessage {...rest} values={{...defaultValues, ...values}} />
);
