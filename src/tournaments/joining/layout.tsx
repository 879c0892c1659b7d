import type {ReactNode} from 'react';
import {View} from 'react-native';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import Card from '#/ui/surfaces/Card';
import {SecondaryText} from '#/ui/text/SecondaryText';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {premium, space, white} from '#/ui/theme/tokens';

/** A section of the join area. It has its own margin, so that hidden sections leave no gaps. */
export const JoinSection = styled.View`
  gap: ${space.s};
  margin: 0 ${SCREEN_PADDING}px ${space.m};
`;

export const JoinCard = styled(Card).attrs({elevated: true})`
  gap: ${space.mc};
  padding: ${space.m};
`;

export const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
`;

/** Stacks the content of a sheet or screen with the usual padding. */
export const Column = styled.View`
  gap: ${space.s};
  padding: ${space.s} ${SCREEN_PADDING}px;
`;

export const MutedText = styled(SecondaryText)`
  flex-shrink: 1;
`;

export const CenteredText = styled(Text)`
  text-align: center;
`;

export const DoneIcon = ({isDone = true}: {isDone?: boolean}) => (
  <Icon
    source={appIcons.icon_check_circle}
    color={(isDone ? premium.enabled : white.disabled)(themeProps)}
    testID={isDone ? 'done' : undefined}
  />
);

export const Bullet = ({children}: {children: ReactNode}) => (
  <Row style={{alignItems: 'flex-start'}}>
    <Text weight="bold">•</Text>
    <View style={{flex: 1}}>{children}</View>
  </Row>
);

/** Grows to fill a row together with the other buttons. */
export const PanelButton = styled(Button).attrs({variant: 'filled'})`
  flex-grow: 1;
`;
