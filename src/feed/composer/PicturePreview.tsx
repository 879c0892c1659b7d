/*
 * Draws a picture in a media frame and lays its upload state over it. The component keeps no
 * state: the caller's flags select the layers, and the remove chip hands control back through
 * `onRemove`.
 */
import {Image} from 'expo-image';
import {useIntl} from 'react-intl';
import {StyleSheet} from 'react-native';
import {MediaFrame} from '#/embeds/cards/parts';
import {sharedMessages} from '#/l10n/sharedMessages';
import Chip from '#/ui/controls/Chip';
import {Icon} from '#/ui/media/Icon';
import {alertIcons} from '#/ui/media/systemIcons';
import LoadingSpinner from '#/ui/progress/LoadingSpinner';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {alert, black, space} from '#/ui/theme/tokens';

/**
 * The four zero offsets stretch the layer over the whole frame, so the dimming covers the picture
 * while the content stays centred.
 */
const ImageOverlay = styled.View`
  position: absolute;
  top: 0;
  right: 0;
  bottom: 0;
  left: 0;
  align-items: center;
  justify-content: center;
  gap: ${space.s};
  background-color: ${black.mediumEmphasis};
`;
/**
 * `end` follows the writing direction, so the chip moves to the left in right-to-left layouts.
 */
const TopRightCorner = styled.View`
  position: absolute;
  top: ${space.s};
  end: ${space.s};
`;

type Props = {uri: string; isUploading: boolean; hasFailed: boolean; onRemove: () => void};

/**
 * The flags are checked separately. A failed picture keeps its remove chip, while an upload in
 * progress replaces the chip with a spinner. `usePostPicture` never sets both flags; together they
 * would stack two overlays.
 */
export function PicturePreview({uri, isUploading, hasFailed, onRemove}: Props) {
  const {formatMessage} = useIntl();
  return (
    <MediaFrame>
      <Image source={{uri}} accessibilityLabel="" style={StyleSheet.absoluteFill} />
      {hasFailed && (
        <ImageOverlay>
          <Icon source={alertIcons.circle_cross_filled} color={alert.enabled(themeProps)} />
          <Text weight="bold">{formatMessage(sharedMessages.uploadError)}</Text>
        </ImageOverlay>
      )}
      {isUploading ? (
        <ImageOverlay>
          <LoadingSpinner />
        </ImageOverlay>
      ) : (
        <TopRightCorner>
          <Chip label={formatMessage(sharedMessages.remove)} onPress={onRemove} />
        </TopRightCorner>
      )}
    </MediaFrame>
  );
}
