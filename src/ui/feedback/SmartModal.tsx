/*
 * Draws the dialog that `ModalContext` describes: a dark backdrop and a centered card with title,
 * scrolling body and buttons. It keeps no state of its own, because `isOpen` and `config` come
 * from the provider. The backdrop, the close button and the system's close request all go through
 * `closeAndCall`. The elements in `buttons` don't, so they must close the dialog themselves.
 */
import {useContext, useId} from 'react';
import {useIntl} from 'react-intl';
import {StyleSheet} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {Modal} from '#/platform/Modal';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {OpeningCover} from '#/ui/surfaces/OpeningCover';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, space, spaceWithoutUnits, theme, white} from '#/ui/theme/tokens';
import SmartToast from './SmartToast';
import {ModalContext} from './useModal';

/**
 * The keyboard adds padding at the bottom, so the card is centered in the space that remains above
 * it.
 */
const Window = styled.KeyboardAvoidingView.attrs({behavior: 'padding'})`
  flex: 1;
`;
const Backdrop = styled.Pressable`
  background-color: rgba(0, 0, 0, 0.7);
`;
/**
 * The frame fills the window and lies on top of the backdrop. `box-none` lets touches beside the
 * card pass through. Without it, the frame would catch them and a press outside the card wouldn't
 * close the dialog.
 */
const Frame = styled(OptimizedSafeAreaView).attrs({
  disableSidesSafeArea: true,
  pointerEvents: 'box-none',
})`
  flex: 1;
  align-items: center;
  justify-content: center;
  padding-horizontal: ${space.m};
`;
/**
 * `flex-shrink` limits the card to the height of the frame. Without it, long content would make
 * the card grow past the screen instead of making `Body` scroll.
 */
const Card = styled.View`
  flex-shrink: 1;
  width: 100%;
  max-width: 480px;
  margin: ${space.m} 0;
  padding: ${space.m};
  border-radius: ${sizing(1)}px;
  background-color: ${theme.body};
`;
const Header = styled.View`
  flex-direction: row;
  margin-bottom: ${space.m};
`;
/**
 * An empty box opposite the close button. It must have the same size as `CloseButton`, or the
 * title would no longer be centered.
 */
const Corner = styled.View`
  width: ${space.xl};
  height: ${space.xl};
`;
const CloseButton = styled.Pressable`
  align-items: center;
  justify-content: center;
  width: ${space.xl};
  height: ${space.xl};
`;
const TitleBox = styled.View`
  flex: 1;
  justify-content: center;
  padding: 0 ${space.s};
`;
const Title = styled(Heading)`
  text-align: center;
`;
/** Long content scrolls, so that the buttons below always stay visible. */
const Body = styled.ScrollView.attrs({
  alwaysBounceVertical: false,
  keyboardShouldPersistTaps: 'handled',
  contentContainerStyle: {alignItems: 'center'},
})`
  flex-grow: 0;
  margin-bottom: ${space.m};
`;
const Buttons = styled.View`
  width: 100%;
`;

/** The app's dialog, which is shown above all screens. Components open it with `useModal`. */
export default function SmartModal() {
  // `close` leaves `config` as it is, so a closed dialog still has the values of the last one.
  // Decide by `isOpen` whether it is shown.
  const {isOpen, config, close} = useContext(ModalContext);
  const {formatMessage} = useIntl();
  // Connects the dialog with its title box, so that screen readers can name the dialog by its
  // title.
  const titleId = useId();
  const label = formatMessage(sharedMessages.close);
  const {title, content, buttons, showCloseButton, onCloseButtonPress, onBackdropPress} = config;
  // Closes before it calls the callback, so that the callback can open another dialog. In the
  // reverse order, `close` would shut the new dialog at once.
  const closeAndCall = (callback?: () => void) => () => {
    close();
    callback?.();
  };
  return (
    <Modal
      visible={isOpen}
      aria-labelledby={titleId}
      onRequestClose={closeAndCall(onBackdropPress)}
      transparent
      animationType="fade"
      statusBarTranslucent
      navigationBarTranslucent
    >
      <Window>
        <Backdrop
          accessibilityRole="button"
          accessibilityLabel={label}
          style={StyleSheet.absoluteFill}
          onPress={closeAndCall(onBackdropPress)}
          // Without this handler, VoiceOver would tap the center of the backdrop, which the dialog
          // covers.
          onAccessibilityTap={closeAndCall(onBackdropPress)}
        />
        <Frame>
          <Card style={config.style}>
            <Header>
              {showCloseButton && <Corner />}
              <TitleBox nativeID={titleId}>
                {renderTextOrElement(title, text => (
                  <Title size={5}>{text}</Title>
                ))}
              </TitleBox>
              {showCloseButton && (
                <CloseButton
                  accessibilityRole="button"
                  accessibilityLabel={label}
                  hitSlop={6}
                  onPress={closeAndCall(onCloseButtonPress)}
                >
                  <Icon
                    source={appIcons.icon_close}
                    size={spaceWithoutUnits.l}
                    color={white.mediumEmphasis(themeProps)}
                  />
                </CloseButton>
              )}
            </Header>
            <Body>{content}</Body>
            <Buttons>{buttons}</Buttons>
          </Card>
        </Frame>
      </Window>
      <OpeningCover />
      <SmartToast isCopy />
    </Modal>
  );
}
