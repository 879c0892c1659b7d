import {useNavigation} from '@react-navigation/native';
import type {ReactNode} from 'react';
import {type LayoutChangeEvent, View} from 'react-native';
import Animated, {type SharedValue, useAnimatedStyle} from 'react-native-reanimated';
import {HeaderBackButton} from '#/navigation/header/headerButtons';
import {goBackFromModal} from '#/navigation/navigationService';
import {appIcons} from '#/ui/media/appIcons';
import PrimaryNavTracked from '#/ui/tabs/PrimaryNavTracked';
import styled from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';
import {HEADER_SIZE, useTabsHeight} from './headerCollapse';

/**
 * How far the panel moves up when the header collapses. The panel's content moves down by the same
 * distance, so that the content stays in place.
 */
const COLLAPSE_DISTANCE = 40;
const FACTIONS_COLLAPSE_DISTANCE = 10;

const Floating = styled(Animated.View)`
  position: absolute;
  top: 0;
  left: 0;
  right: 0;
`;
const Panel = styled.View`
  border-bottom-width: 1px;
  border-color: ${theme.alt1};
  background-color: ${theme.body};
`;
/** Fills the gap above the panel when the player pulls the header down. */
const TopBackground = styled(Floating)`
  height: ${sizing(14)}px;
  background-color: ${theme.body};
`;
const CloseButtonContainer = styled.View`
  position: absolute;
  top: ${space.mc};
  inset-inline-start: ${space.s};
`;
const Factions = styled(Animated.View)`
  margin: ${space.mc} ${space.xxlc} 0;
`;
const Tabs = styled.View`
  position: absolute;
  bottom: 0;
  align-self: center;
  flex-direction: row;
`;

export interface NavItem {
  title: string;
  type: string;
  selected: boolean;
  onPress: () => void;
}

interface Props {
  /** The factions that play against each other. */
  children: ReactNode;
  /** How far the header is collapsed, as returned by `getCollapseProgress`. */
  progress: SharedValue<number>;
  navItems?: NavItem[];
  footer: ReactNode;
  onFooterLayout: (event: LayoutChangeEvent) => void;
}

/** Covers the top of the match room, and collapses when the room is scrolled. */
export function MatchroomHeader({children, progress, navItems, footer, onFooterLayout}: Props) {
  const navigation = useNavigation();
  const tabsHeight = useTabsHeight();
  const panelStyle = useAnimatedStyle(() => ({
    transform: [{translateY: -COLLAPSE_DISTANCE * progress.value}],
  }));
  const contentStyle = useAnimatedStyle(() => ({
    transform: [{translateY: COLLAPSE_DISTANCE * progress.value}],
  }));
  const factionsStyle = useAnimatedStyle(() => ({
    transform: [{translateY: -FACTIONS_COLLAPSE_DISTANCE * progress.value}],
  }));

  return (
    <>
      <TopBackground />
      <Floating style={panelStyle}>
        <Panel style={{height: HEADER_SIZE + (navItems ? tabsHeight : 0)}}>
          <Animated.View style={contentStyle}>
            <Factions style={factionsStyle}>{children}</Factions>
            <CloseButtonContainer>
              <HeaderBackButton
                icon={appIcons.icon_arrow_down}
                label="close"
                onPress={() => goBackFromModal(navigation)}
              />
            </CloseButtonContainer>
          </Animated.View>
          {navItems && (
            <Tabs accessibilityRole="tablist">
              {navItems.map(({title, ...tab}) => (
                <PrimaryNavTracked key={tab.type} {...tab}>
                  {title}
                </PrimaryNavTracked>
              ))}
            </Tabs>
          )}
        </Panel>
        <View onLayout={onFooterLayout}>{footer}</View>
      </Floating>
    </>
  );
}
