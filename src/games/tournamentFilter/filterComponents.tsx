/*
 * Provides the layout and the button that the tournament filter bars and their sheets share.
 * `FilterGroup` puts a label and wrapping choices into a `FilterSection`, while `FilterBar`
 * spreads its children over one row.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {appIcons} from '#/ui/media/appIcons';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';

/**
 * `SCREEN_PADDING` is a plain number and needs the unit, while the `space` tokens are inserted as
 * they are.
 */
export const FilterBar = styled.View`
  flex-direction: row;
  align-items: center;
  justify-content: space-between;
  gap: ${space.s};
  padding: ${space.s} ${SCREEN_PADDING}px 0;
`;
/**
 * React Native views don't shrink by default. Without `flex-shrink`, many chips could push the
 * filter button out of the bar instead of wrapping.
 */
export const WrappingRow = styled.View`
  flex-flow: row wrap;
  flex-shrink: 1;
  gap: ${space.s};
`;
export const FilterSection = styled.View`
  gap: ${space.mc};
  padding: ${space.m};
`;

export const FilterGroup = ({label, children}: {label: string; children: ReactNode}) => (
  <FilterSection>
    <Text weight="bold">{label}</Text>
    <WrappingRow>{children}</WrappingRow>
  </FilterSection>
);

/** `activeCount` is the number of active filters, if a badge shows it. */
export function FilterButton({activeCount, onPress}: {activeCount?: number; onPress: () => void}) {
  const {formatMessage, formatNumber} = useIntl();
  // The button shows only an icon, so screen readers need this label. A count of 2 is added after
  // a comma, while 0 or undefined leaves the label alone.
  const label = formatMessage(sharedMessages.filters);
  return (
    <Button
      icon={appIcons.icon_filter_menu}
      iconSize="large"
      color="alternative"
      accessibilityLabel={activeCount ? `${label}, ${formatNumber(activeCount)}` : label}
      onPress={onPress}
    />
  );
}
