import {useIsFocused} from '@react-navigation/native';
import {Image} from 'expo-image';
import {useEffect} from 'react';
import {useIntl} from 'react-intl';
import {Platform, StyleSheet, useWindowDimensions, View} from 'react-native';
import Animated from 'react-native-reanimated';
import logger from '#/core/log/logger';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {shareLink} from '#/platform/share';
import Button from '#/ui/buttons/Button';
import {accessibleOnIos} from '#/ui/controls/getLabelProps';
import {useCloseScreen} from '#/ui/hooks/useCloseOnEscape';
import {useFreeRotation} from '#/ui/hooks/useFreeRotation';
import {useIgnoreSwipeBack} from '#/ui/hooks/useIgnoreSwipeBack';
import {useToggle} from '#/ui/hooks/useToggle';
import {appIcons} from '#/ui/media/appIcons';
import ActionSheet, {Action} from '#/ui/sheets/ActionSheet';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import styled from '#/ui/theme/styled';
import {inset, theme} from '#/ui/theme/tokens';
import {type Thumbnail, usePreviewAnimation} from './usePreviewAnimation';
import {Zoom} from './Zoom';
import {fitImageToWindow} from './zoomGeometry';

const Stage = styled.View`
  flex: 1;
  align-items: center;
  justify-content: center;
  overflow: hidden;
`;

/** Dims the previous screen while the preview opens and closes. */
const Dimming = styled(Animated.View)`
  position: absolute;
  inset: 0;
  background-color: rgba(0, 0, 0, 0.5);
`;
const Background = styled(Animated.View)`
  position: absolute;
  inset: 0;
  background-color: ${theme.base};
`;
/**
 * Phones reduce the resolution of an image to the size of its view. This view is twice as large and
 * scaled down, so that the image stays sharp when the user zooms in.
 */
const HighResolution = styled.View`
  position: absolute;
  inset: -50%;
  transform: scale(0.5);
`;
const Controls = styled.View`
  flex-direction: row;
  justify-content: space-between;
  margin: ${inset.m};
`;

export type ImagePreviewParams = {
  /** URL of the image. */
  source: string;
  /** Size of the image in pixels. */
  size: {width: number; height: number};
  /** The thumbnail from which the preview expands when it opens. */
  thumbnail?: Thumbnail;
};

/**
 * The previous screen stays displayed behind the preview, and React Navigation hides it only from
 * screen readers. In browsers, also hide it from the Tab key until the preview closes.
 */
function makePreviousScreenInert() {
  if (Platform.OS !== 'web') return undefined;
  const hidden = document.querySelectorAll<HTMLElement>('[aria-hidden=true]:not([inert])');
  for (const element of hidden) element.inert = true;
  return () => {
    for (const element of hidden) element.inert = false;
  };
}

/** Shows an image on the whole screen, where it can be zoomed, rotated and shared. */
export function ImagePreview({route}: ScreenProps<'ImagePreview'>) {
  const {source, size, thumbnail} = route.params;
  const {formatMessage} = useIntl();
  const goBack = useCloseScreen();
  const [isMenuOpen, , openMenu, closeMenu] = useToggle();
  const canvas = fitImageToWindow(size, useWindowDimensions());
  const {fadeStyle, pictureStyle} = usePreviewAnimation(canvas, thumbnail);
  useFreeRotation();
  useIgnoreSwipeBack(useIsFocused());
  useEffect(makePreviousScreenInert, []);
  return (
    <Stage>
      <Dimming style={fadeStyle} />
      <Background style={fadeStyle} />
      <Zoom minimumZoomScale={0.6} maximumZoomScale={5}>
        <View style={[canvas, {alignItems: 'center', justifyContent: 'center'}]}>
          <Animated.View testID="previewPicture" style={pictureStyle}>
            <HighResolution>
              <Image
                source={{uri: source}}
                placeholder={thumbnail?.uri}
                placeholderContentFit="cover"
                style={StyleSheet.absoluteFill}
                {...accessibleOnIos}
                accessibilityLabel={formatMessage(sharedMessages.image)}
              />
            </HighResolution>
          </Animated.View>
        </View>
      </Zoom>
      <Animated.View style={[StyleSheet.absoluteFill, fadeStyle]} pointerEvents="box-none">
        <OptimizedSafeAreaView pointerEvents="box-none">
          <Controls pointerEvents="box-none">
            <Button
              variant="filled"
              color="alternative"
              icon={appIcons.icon_close}
              accessibilityLabel={formatMessage(sharedMessages.close)}
              onPress={goBack}
            />
            <Button
              variant="filled"
              color="alternative"
              icon={appIcons.icon_more_2}
              accessibilityLabel={formatMessage(sharedMessages.moreOptions)}
              onPress={openMenu}
            />
          </Controls>
        </OptimizedSafeAreaView>
      </Animated.View>
      <ActionSheet isVisible={isMenuOpen} onClose={closeMenu}>
        <Action
          text="Share"
          icon={appIcons.icon_share}
          onPress={() => shareLink(source).catch(logger.warn)}
        />
        <Action text="Close" variant="button" onPress={closeMenu} />
      </ActionSheet>
    </Stage>
  );
}
