/*
 * Small building blocks that tournament screens share: rows, icons with amounts, ordinals and
 * participant names. Theme tokens are functions, so styled templates take them as they are, while
 * plain props need them called with themeProps.
 */
import type {ReactNode} from 'react';
import {FormattedMessage, FormattedNumber} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {Row} from '#/tournaments/joining/layout';
import Author from '#/ui/display/Author';
import {appIcons} from '#/ui/media/appIcons';
import type {AssetImage} from '#/ui/media/assetImage';
import {Icon} from '#/ui/media/Icon';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing, white} from '#/ui/theme/tokens';

export const SpaceBetweenRow = styled(Row)`
  justify-content: space-between;
`;

export const AccentText = styled(Text)`
  color: ${primary.enabled};
`;

export const RowChevron = () => (
  <Icon
    source={appIcons.icon_arrow_right}
    size={sizing(4)}
    color={white.lowEmphasis(themeProps)}
    isRTLAware
  />
);

type AmountWithIconProps = {
  icon?: AssetImage;
  /**
   * Applies to the icon only; the amount keeps the normal text color.
   */
  color?: string;
  isBold?: boolean;
  /**
   * The text can shrink along with its row, so a long amount wraps instead of overflowing a narrow
   * cell.
   */
  children: ReactNode;
};

/** Shows an icon and an amount. Without an `icon`, the amount is shown as ZELVAN points. */
export const AmountWithIcon = ({
  icon = appIcons.icon_zelvanpoint,
  color = primary.enabled(themeProps),
  isBold,
  children,
}: AmountWithIconProps) => (
  <Row style={{gap: sizing(1), flexShrink: 1}}>
    <Icon source={icon} size={sizing(4)} color={color} />
    <Text weight={isBold ? 'bold' : 'normal'} style={{flexShrink: 1}}>
      {children}
    </Text>
  </Row>
);

/**
 * The number and its ordinal ending are separate messages, and the ending receives the value
 * because it depends on it, as in 1st and 2nd.
 */
export const OrdinalNumber = ({value}: {value: number}) => (
  <>
    <FormattedNumber value={value} />
    <FormattedMessage {...sharedMessages.ordinalWithoutNumber} values={{value}} />
  </>
);

/**
 * A bare string, which React Native accepts only inside a text component, so callers must wrap the
 * range in one. Equal bounds leave out the dash and the second number.
 */
const DASH = ' - ';

/** Renders plain text, such as "1st" or "5th - 8th". */
export const OrdinalRange = ({left, right}: {left: number; right: number}) => (
  <>
    <OrdinalNumber value={left} />
    {right !== left && DASH}
    {right !== left && <OrdinalNumber value={right} />}
  </>
);

/** Shows a player or team on a single line. */
export const ParticipantName = ({
  name,
  avatar,
  verified,
  color,
}: {
  name?: string;
  avatar?: string;
  verified?: boolean;
  /**
   * Without a color, the name keeps the default of the text component.
   */
  color?: string;
}) => (
  <Author
    avatar={avatar}
    verified={verified}
    size={sizing(6)}
    style={{flexShrink: 1}}
    title={
      <Text weight="bold" numberOfLines={1} style={[{flexShrink: 1}, color ? {color} : null]}>
        {name}
      </Text>
    }
  />
);
