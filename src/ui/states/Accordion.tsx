import {type ReactNode, useState} from 'react';
import type {StyleProp, ViewStyle} from 'react-native';
import {getAccessibilityProps} from '#/ui/controls/getAccessibilityProps';
import type {AssetImage} from '#/ui/media/assetImage';
import {Icon} from '#/ui/media/Icon';
import {actionIcons} from '#/ui/media/systemIcons';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import Heading from '#/ui/text/Heading';
import {SecondaryText} from '#/ui/text/SecondaryText';
import styled, {themeProps} from '#/ui/theme/styled';
import {inset, sizing, space, white} from '#/ui/theme/tokens';

/** The height of a header with a one-line title, for calculating the touch area. */
const HEIGHT = 28;

const Box = styled.View`
  width: 100%;
  padding: ${inset.m};
`;
const Header = styled.TouchableOpacity.attrs({activeOpacity: 0.8})``;
const Row = styled.View`
  flex-direction: row;
  align-items: center;
  justify-content: space-between;
  gap: ${space.s};
`;
const Left = styled.View`
  flex-direction: row;
  align-items: center;
  flex-shrink: 1;
`;
const IconHolder = styled.View`
  margin-end: ${space.s};
`;
const Title = styled(Heading)`
  flex-shrink: 1;
`;
const Details = styled.View<{$isIndented: boolean}>`
  margin-top: ${space.s};
  margin-start: ${({$isIndented}) => ($isIndented ? sizing(8) : 0)}px;
`;

type Props = {
  title: string;
  description?: string;
  leftIcon?: AssetImage;
  /** The body, which is only rendered while the accordion is open. */
  children?: ReactNode;
  onPress?: (isOpen: boolean) => void;
  style?: StyleProp<ViewStyle>;
};

/** A header that expands and collapses the content below it. */
export default function Accordion({title, description, leftIcon, children, onPress, style}: Props) {
  const [isOpen, setOpen] = useState(false);
  const isIndented = leftIcon !== undefined;
  return (
    <Box style={style}>
      <Header
        {...getAccessibilityProps('button', {expanded: isOpen})}
        hitSlop={getHitSlop(HEIGHT)}
        onPress={() => {
          setOpen(!isOpen);
          onPress?.(!isOpen);
        }}
      >
        <Row>
          <Left>
            {leftIcon && (
              <IconHolder>
                <Icon source={leftIcon} size={sizing(6)} />
              </IconHolder>
            )}
            <Title size={5}>{title}</Title>
          </Left>
          <Icon
            source={isOpen ? actionIcons.icon_arrow_up : actionIcons.icon_arrow_down}
            size={sizing(6)}
            color={white.lowEmphasis(themeProps)}
          />
        </Row>
        {description && (
          <Details $isIndented={isIndented}>
            <SecondaryText>{description}</SecondaryText>
          </Details>
        )}
      </Header>
      {isOpen && <Details $isIndented={isIndented}>{children}</Details>}
    </Box>
  );
}
