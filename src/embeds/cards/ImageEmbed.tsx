import {useNavigation} from '@react-navigation/native';
import {useRef} from 'react';
import {FormattedMessage, useIntl} from 'react-intl';
import {useWindowDimensions, View} from 'react-native';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {makeResizedImageURL} from '#/embeds/data/makeResizedImageURL';
import {revealPicture} from '#/embeds/data/slice';
import {sharedMessages} from '#/l10n/sharedMessages';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, space, theme, white} from '#/ui/theme/tokens';
import type {TrackEmbedPressed} from './openEmbedLink';
import {MediaFrame, MediaImage, PressableEmbed, TextFrame} from './parts';

const OverlayBackground = styled.View`
  flex-grow: 1;
  align-items: center;
  justify-content: space-evenly;
  padding: ${space.xs} ${space.s};
  background-color: ${theme.base};
`;

const Warning = styled(Text).attrs({size: 'small'})`
  color: ${white.mediumEmphasis};
  text-align: center;
`;

const RevealText = styled(Text)`
  color: ${primary.enabled};
  text-transform: uppercase;
`;

function SensitiveContentOverlay({canReveal}: {canReveal: boolean}) {
  const {formatMessage} = useIntl();
  // The warning contains a `{newLine}` placeholder. Leave it empty on narrow screens, because the
  // text wraps there anyway and another line break would waste space.
  const newLine = useWindowDimensions().width < 360 ? '' : '\n';
  const warning = canReveal
    ? sharedMessages.sensitiveContentDescription
    : sharedMessages.sensitiveContentDescriptionUnder18;
  return (
    <OverlayBackground>
      <Icon source={appIcons.icon_visibility_off} color={white.full(themeProps)} />
      <Text size="large">
        <FormattedMessage {...sharedMessages.sensitiveContent} />
      </Text>
      <Warning>
        <FormattedMessage {...warning} values={{newLine}} />
      </Warning>
      {canReveal && <RevealText>{formatMessage(sharedMessages.seeImage)}</RevealText>}
    </OverlayBackground>
  );
}

type Props = {
  url: string;
  sensitiveContent?: boolean;
  /** Whether the user is old enough to reveal sensitive images. */
  canSeeSensitiveContent?: boolean;
  trackEmbedPressed?: TrackEmbedPressed;
  /** The ID of the message or post that contains the image. */
  id?: string;
  /** The position of that message or post in the list. */
  index?: number;
};

/** The image of a message or post. Pressing it opens a full-screen preview. */
export function ImageEmbed({id, index = 0, ...props}: Props) {
  // Lists reuse this component for other images. Without a `key`, the preview could open with the
  // size of the previous image.
  return <EmbeddedImage key={`${id}-${index} ${props.url}`} id={id} {...props} />;
}

function EmbeddedImage({
  id,
  url,
  sensitiveContent,
  canSeeSensitiveContent = false,
  trackEmbedPressed,
}: Omit<Props, 'index'>) {
  const navigation = useNavigation();
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const key = `${id} ${url}`;
  const isRevealed = useAppSelector(state => key in state.revealedPictures);
  const frameRef = useRef<View>(null);
  // The preview gets the size of the resized image, because it needs only the aspect ratio.
  const imageSize = useRef<{width: number; height: number}>(undefined);
  const uri = makeResizedImageURL(url, 'medium');

  if (sensitiveContent && !(isRevealed && canSeeSensitiveContent)) {
    const reveal = () => canSeeSensitiveContent && dispatch(revealPicture(key));
    return (
      <PressableEmbed activeOpacity={1} onPress={reveal}>
        <TextFrame>
          <SensitiveContentOverlay canReveal={canSeeSensitiveContent} />
        </TextFrame>
      </PressableEmbed>
    );
  }

  const openPreview = () => {
    trackEmbedPressed?.('image', url);
    const size = imageSize.current;
    if (!size) return;
    frameRef.current?.measureInWindow((x, y, width, height) =>
      navigation.navigate('ImagePreview', {
        source: url,
        size,
        thumbnail: {uri, x, y, width, height},
      }),
    );
  };
  return (
    <PressableEmbed accessibilityLabel={formatMessage(sharedMessages.image)} onPress={openPreview}>
      <View ref={frameRef} collapsable={false}>
        <MediaFrame>
          <MediaImage
            source={{uri}}
            onLoad={({source: {width, height}}) => {
              imageSize.current = {width, height};
            }}
          />
        </MediaFrame>
      </View>
    </PressableEmbed>
  );
}
