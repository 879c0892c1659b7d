import {
  BottomSheetBackdrop,
  type BottomSheetBackdropProps,
  type BottomSheetBackgroundProps,
  BottomSheetHandle,
  BottomSheetModal,
  type BottomSheetModalProps,
  BottomSheetScrollView,
  BottomSheetView,
} from '@gorhom/bottom-sheet';
import {type ComponentProps, type ReactNode, useState} from 'react';
import {useIntl} from 'react-intl';
import {Platform, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {Easing} from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {DOUBLE_TAP_MS} from '#/core/hooks/useHasJustChanged';
import {sharedMessages} from '#/l10n/sharedMessages';
import {OpeningCover} from '#/ui/surfaces/OpeningCover';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, space, spaceWithoutUnits, theme, white} from '#/ui/theme/tokens';
import {useFooter} from './useFooter';
import {useSheetScrollHandlers} from './useSheetScrollHandlers';
import {useSheetVisibility} from './useSheetVisibility';

export {Action} from './Action';

const Content = styled(OptimizedSafeAreaView)`
  margin: ${space.s} 0;
  border-radius: ${sizing(1)}px;
`;
const TitleBox = styled.View`
  padding: ${space.m} ${space.m} 0;
`;
const Title = styled(Heading)`
  text-align: center;
`;
const Subtitle = styled(Text)`
  margin-bottom: ${space.m};
  color: ${white.highEmphasis};
`;

/** The drag handle. Screen readers skip it, because they offer the backdrop as a "Close" button. */
const Handle = (props: ComponentProps<typeof BottomSheetHandle>) => (
  <BottomSheetHandle
    {...props}
    accessible={false}
    accessibilityRole={null}
    accessibilityLabel={null}
    accessibilityHint={null}
  />
);

/** Replaces the library's background, which screen readers announce as "Bottom Sheet". */
const Background = ({style}: BottomSheetBackgroundProps) => (
  <View pointerEvents="none" style={[{borderRadius: 15}, style]} />
);

/** Contains a sheet and its backdrop, and is mounted each time the sheet opens. */
const SheetContainer = ({children}: {children?: ReactNode}) => (
  <>
    {children}
    <OpeningCover />
  </>
);

/**
 * Replaces the library's animation, which on iOS and in browsers ends half a second after a closing
 * sheet has disappeared. Until then, the screen below would ignore presses.
 */
const ANIMATION = {
  // If this were shorter, the second tap of a double tap on "Cancel" would press the screen below.
  duration: DOUBLE_TAP_MS,
  // With a steeper curve such as `Easing.exp`, the backdrop would fade out too soon. On iOS, taps pass
  // through a view whose opacity is below 0.01.
  easing: Easing.out(Easing.quad),
};

/**
 * Defined outside the component, because React Compiler skips components that use a hook as a
 * value.
 */
const LIST_PROPS = {scrollEventsHandlersHook: useSheetScrollHandlers};

type Props = Omit<
  BottomSheetModalProps,
  'children' | 'onAnimate' | 'onChange' | 'onDismiss' | 'ref'
> & {
  isVisible: boolean;
  /** Called when the sheet has closed. Set `isVisible` to false here. */
  onClose: () => void;
  /** Called right after `onClose`. From then on, another sheet can be opened. */
  onModalHide?: () => void;
  /** Strings in `title` and `subtitle` get a default style. Elements are shown unchanged. */
  title?: ReactNode;
  subtitle?: ReactNode;
  /** Usually `Action` elements. */
  children?: ReactNode;
  /** Stays at the bottom while the rest of the sheet scrolls. */
  footer?: ReactNode;
  enableScrollView?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** A sheet that slides up from the bottom of the screen, usually to offer a few actions. */
export default function ActionSheet({
  isVisible,
  onClose,
  onModalHide,
  title,
  subtitle,
  children,
  footer,
  enableScrollView = false,
  style,
  ...sheetProps
}: Props) {
  const {ref, ...events} = useSheetVisibility({isVisible, onClose, onModalHide});
  // The library sometimes adds its own margin for the footer too late, so that the footer covers
  // the last rows. Measure the footer here instead.
  const [footerHeight, setFooterHeight] = useState(0);
  const Footer = useFooter(
    footer && (
      <View onLayout={({nativeEvent}) => setFooterHeight(nativeEvent.layout.height)}>{footer}</View>
    ),
  );
  const insets = useSafeAreaInsets();
  const {formatMessage} = useIntl();
  const Container = enableScrollView ? BottomSheetScrollView : BottomSheetView;
  const close = () => ref.current?.dismiss();
  const renderBackdrop = (props: BottomSheetBackdropProps) => (
    <BottomSheetBackdrop
      {...props}
      opacity={0.75}
      appearsOnIndex={0}
      disappearsOnIndex={-1}
      accessible={false}
      accessibilityRole={null}
      accessibilityLabel={null}
    >
      <View
        accessible
        accessibilityRole="button"
        accessibilityLabel={formatMessage(sharedMessages.close)}
        // Without these handlers, VoiceOver and TalkBack would tap the center of the screen. If a
        // tall sheet covers the center, the sheet wouldn't close.
        onAccessibilityTap={close}
        onAccessibilityAction={close}
        // VoiceOver would offer this as an additional action.
        accessibilityActions={Platform.OS === 'android' ? [{name: 'activate'}] : undefined}
        style={StyleSheet.absoluteFill}
      />
    </BottomSheetBackdrop>
  );
  return (
    <BottomSheetModal
      ref={ref}
      {...events}
      // If the sheet were a single accessible element, screen readers couldn't reach its rows.
      accessible={false}
      accessibilityRole={null}
      accessibilityLabel={null}
      animationConfigs={ANIMATION}
      // Ignore presses once a button has closed the sheet. Otherwise, the second tap of a double tap
      // on "Cancel" could press an action that has just moved under the finger.
      style={{pointerEvents: isVisible ? 'auto' : 'none'}}
      topInset={insets.top + spaceWithoutUnits.m}
      containerComponent={SheetContainer}
      backgroundComponent={Background}
      backgroundStyle={[{backgroundColor: theme.base(themeProps)}, style]}
      handleComponent={Handle}
      handleIndicatorStyle={{backgroundColor: white.lowEmphasis(themeProps)}}
      backdropComponent={renderBackdrop}
      footerComponent={Footer}
      {...sheetProps}
    >
      <Container keyboardShouldPersistTaps="handled" {...LIST_PROPS}>
        <Content disableTopSafeArea>
          {renderTextOrElement(title, text => (
            <TitleBox>
              <Title size={6}>{text}</Title>
            </TitleBox>
          ))}
          {renderTextOrElement(subtitle, text => (
            <TitleBox>
              <Subtitle>{text}</Subtitle>
            </TitleBox>
          ))}
          {children}
        </Content>
        {footer ? <View style={{height: footerHeight}} /> : null}
      </Container>
    </BottomSheetModal>
  );
}
