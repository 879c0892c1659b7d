import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {StyleSheet, View} from 'react-native';
import Animated, {Extrapolation, interpolate, useAnimatedStyle} from 'react-native-reanimated';
import {sharedMessages} from '#/l10n/sharedMessages';
import {appIcons} from '#/ui/media/appIcons';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import styled, {themeProps} from '#/ui/theme/styled';
import {borderRadii, sizing, theme} from '#/ui/theme/tokens';
import {type FadeStyle, FadingButton} from './FadingButton';
import {SCROLL_DISTANCE, type ScrollAnimatedValue} from './scrolling';
import TopBar from './TopBar';
import {useGoBack} from './useGoBack';

/**
 * A constant, because a worklet that read `process.env` would copy the whole `process` object to the
 * phone's UI thread, and freeze it in development builds.
 */
const IS_BROWSER = process.env.EXPO_OS === 'web';

/**
 * Returns the opacity of the filled buttons over the cover image. The buttons fade out as the page
 * scrolls.
 */
export function getButtonOpacity(offset: number): number {
  'worklet';
  return interpolate(offset, [SCROLL_DISTANCE / 4, SCROLL_DISTANCE], [1, 0], Extrapolation.CLAMP);
}

/** Returns the opacity of the header's title and background. Both fade in as the page scrolls. */
export function getTitleOpacity(offset: number): number {
  'worklet';
  return interpolate(offset, [SCROLL_DISTANCE / 2, SCROLL_DISTANCE], [0, 1], Extrapolation.CLAMP);
}

const TitlePlaceholder = styled.View`
  width: ${sizing(40)}px;
  height: ${sizing(4)}px;
  border-radius: ${borderRadii.s};
  background-color: ${theme.alt2};
`;

type Slot = (fadeStyle: FadeStyle) => ReactNode;

type Props = {
  scrollAnimatedValue: ScrollAnimatedValue;
  title?: string;
  /**
   * A function that renders buttons instead of the back button. Pass `fadeStyle` to these buttons,
   * so that they fade when the page scrolls.
   */
  leftSlot?: Slot;
  rightSlot?: Slot;
};

/** The header over a page's cover image. Only its buttons are visible until the page scrolls. */
export default function EntityHeader({scrollAnimatedValue, title, leftSlot, rightSlot}: Props) {
  const fadeStyle = useAnimatedStyle(() => {
    const opacity = getButtonOpacity(scrollAnimatedValue.get());
    if (!IS_BROWSER) return {opacity};
    // An invisible button can't react visibly, so let clicks reach the plain button below.
    return {opacity, pointerEvents: opacity === 0 ? 'none' : 'auto'};
  });
  const titleStyle = useAnimatedStyle(() => ({
    opacity: getTitleOpacity(scrollAnimatedValue.get()),
  }));
  return (
    <View pointerEvents="box-none">
      <Animated.View
        pointerEvents="none"
        style={[StyleSheet.absoluteFill, styles.background, titleStyle]}
      />
      <OptimizedSafeAreaView disableBottomSafeArea pointerEvents="box-none" style={{flexGrow: 1}}>
        <TopBar
          hasLongTitle
          style={{borderBottomWidth: 0}}
          leftSlot={leftSlot ? leftSlot(fadeStyle) : <BackButton fadeStyle={fadeStyle} />}
          middleSlot={
            <Animated.View
              pointerEvents="none"
              // Browsers would expose this copy of the page's title even while it is transparent.
              aria-hidden={IS_BROWSER}
              style={[styles.title, titleStyle]}
            >
              {title ? (
                <Heading size={6} numberOfLines={1}>
                  {title}
                </Heading>
              ) : (
                <TitlePlaceholder />
              )}
            </Animated.View>
          }
          rightSlot={rightSlot?.(fadeStyle)}
        />
      </OptimizedSafeAreaView>
    </View>
  );
}

function BackButton({fadeStyle}: {fadeStyle: FadeStyle}) {
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  return (
    <FadingButton
      icon={appIcons.icon_back}
      label={formatMessage(sharedMessages.back)}
      isRTLAware
      fadeStyle={fadeStyle}
      onPress={goBack}
      testID="backButton"
    />
  );
}

const styles = StyleSheet.create({
  background: {
    backgroundColor: theme.body(themeProps),
    borderBottomWidth: 1,
    borderBottomColor: theme.body(themeProps),
  },
  title: {flex: 1, alignItems: 'center', justifyContent: 'center'},
});
