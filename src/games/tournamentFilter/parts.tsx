/*
 * Defines styled containers for a filter bar and its labelled groups of choices, and a filter
 * button with only an icon. `Group` builds on `Block` for the spacing and on `Wrapping` for the
 * choices.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {EDGE} from '#/ui/loaded/edges';
import {appIcons} from '#/ui/media/appIcons';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';

/** Above the list: what it shows, and the button that changes it. */
export const Bar = styled.View`
  flex-direction: row;
  align-items: center;
  justify-content: space-between;
  gap: ${space.s};
  padding: ${space.s} ${EDGE}px 0;
`;
/**
 * Shrinking lets the choices wrap within the width that is left beside a neighbour in `Bar`. React
 * Native views keep their full width otherwise.
 */
export const Wrapping = styled.View`
  flex-flow: row wrap;
  flex-shrink: 1;
  gap: ${space.s};
`;
export const Block = styled.View`
  gap: ${space.mc};
  padding: ${space.m};
`;

/**
 * The label stays above the choices, because only `children` are inside the wrapping row.
 */
export const Group = ({label, children}: {label: string; children: ReactNode}) => (
  <Block>
    <Text weight="bold">{label}</Text>
    <Wrapping>{children}</Wrapping>
  </Block>
);

/**
 * The icon has no text, so the accessibility label is what a screen reader can announce.
 */
export function FilterButton({onPress}: {onPress: () => void}) {
  const {formatMessage} = useIntl();
  return (
    <Button
      icon={appIcons.icon_filter_menu}
      iconSize="large"
      color="alternative"
      accessibilityLabel={formatMessage(sharedMessages.filters)}
      onPress={onPress}
    />
  );
}
