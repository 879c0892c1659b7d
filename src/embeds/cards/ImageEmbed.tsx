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
  // On a narrow phone each half would wrap once more.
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
  /** Whether the viewer may lift the veil. */
  canSeeSensitiveContent?: boolean;
  trackEmbedPressed?: TrackEmbedPressed;
  /** Of the message or post, and the picture's place in it. */
  id?: string;
  index?: number;
};

/** The picture of a message or a post. A press makes it grow to fill the screen. */
export function ImageEmbed({id, index = 0, ...props}: Props) {
  // A list hands this view on to other pictures, of another shape.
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
  // The small copy has the picture's shape, and the preview needs no more than that.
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
