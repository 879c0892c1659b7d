/*
 * Lays out a title, an optional description and a switch in one list row. The title doubles as the
 * switch's accessibility label, and the remaining props go straight to the switch.
 */
import type {ReactNode} from 'react';
import Switch from '#/ui/controls/Switch';
import ListContent from '#/ui/surfaces/ListContent';
import TextBlock from '#/ui/text/TextBlock';

type Props = {
  title: string;
  description?: ReactNode;
  value: boolean;
  disabled?: boolean;
  onValueChange: (value: boolean) => void;
};

export const SwitchRow = ({title, description, ...control}: Props) => (
  <ListContent
    middleSlot={<TextBlock title={title} subtitle={description} style={{maxWidth: '100%'}} />}
    rightSlot={<Switch accessibilityLabel={title} {...control} />}
  />
);
