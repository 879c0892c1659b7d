/*
 * Draws the card of an external link in two independent parts that receive the same props. `Media`
 * chooses between an image, a video that plays in place and a still picture that opens the page,
 * while `Metadata` shows the text and small images. Either part renders nothing if its data is
 * missing. Presses that leave for the page go through `openEmbedLink`, which checks the URL before
 * it tracks or opens anything; `ImageEmbed` and `WebViewVideo` handle their own presses.
 */
import {useIntl} from 'react-intl';
import {getHostname} from '#/core/webSite';
import {makeResizedImageURL} from '#/embeds/data/makeResizedImageURL';
import type {EmbedRecord} from '#/embeds/data/types';
import {isSafePlayerUrl} from '#/embeds/video/getIframeUrl';
import {WebViewVideo} from '#/embeds/video/WebViewVideo';
import {sharedMessages} from '#/l10n/sharedMessages';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inset, sizing, space, theme, white} from '#/ui/theme/tokens';
import {ImageEmbed} from './ImageEmbed';
import {openEmbedLink, type TrackEmbedPressed} from './openEmbedLink';
import {MediaFrame, MediaImage, PressableEmbed} from './parts';

const Card = styled.View`
  overflow: hidden;
  border-radius: ${space.xs};
  background-color: ${theme.base};
`;

const MetaWrapper = styled.View`
  flex-direction: row;
  gap: ${space.s};
  padding: ${inset.s};
`;

const MetaInfo = styled.View`
  flex: 1;
  justify-content: space-between;
  gap: ${space.xs};
`;

const MetaProvider = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
`;

/**
 * Shrinking lets a long name be cut off within the row instead of pushing past the edge of the
 * card.
 */
const MetaProviderName = styled(Text)`
  flex-shrink: 1;
  color: ${white.mediumEmphasis};
`;

const PREVIEW_IMAGE = {width: sizing(20), height: sizing(20), borderRadius: sizing(1)};
const PROVIDER_ICON = {width: sizing(4), height: sizing(4)};

type Props = {
  embed: EmbedRecord;
  trackEmbedPressed?: TrackEmbedPressed;
  viewable?: boolean;
  id?: string;
  position?: number;
};

/** The card of a link to another website, with a video or image above the title and description. */
export const ExternalEmbed = (props: Props) => (
  <Card>
    <Media {...props} />
    <Metadata {...props} />
  </Card>
);

/**
 * The order of the checks matters: without an image there is no media at all, not even for a
 * video, because both video forms need a picture to show before playback.
 */
function Media({embed, trackEmbedPressed, viewable, id, position}: Props) {
  const {formatMessage} = useIntl();
  const {url = '', image, bytes, html_is_video: isVideo, mobile_url: playerUrl} = embed;
  if (!image) return null;
  if (!isVideo) {
    // Only links to image files have `bytes`. For a link to a web page, `Metadata` shows the image.
    return bytes ? (
      <ImageEmbed url={image} index={position} id={id} trackEmbedPressed={trackEmbedPressed} />
    ) : null;
  }
  // The video plays inside the card, so a press on play is only tracked. It is tracked with the
  // URL of the page, not that of the player, to match the other embed events.
  if (playerUrl && isSafePlayerUrl(playerUrl)) {
    return (
      <WebViewVideo
        url={playerUrl}
        previewImage={image}
        viewable={viewable}
        onPressPlay={() => trackEmbedPressed?.('play', url)}
      />
    );
  }
  // A video without an accepted player URL still looks playable, but a press opens its page.
  // `openEmbedLink` tracks this as `play` too, and only if the URL may be opened.
  return (
    <PressableEmbed
      accessibilityLabel={formatMessage(sharedMessages.playVideo)}
      onPress={() => openEmbedLink(url, 'play', trackEmbedPressed)}
    >
      <MediaFrame>
        <MediaImage source={{uri: makeResizedImageURL(image, 'medium')}} />
      </MediaFrame>
    </PressableEmbed>
  );
}

function Metadata({embed, trackEmbedPressed}: Props) {
  const {url = '', title, description, icon, preview_image: previewImage, provider_name} = embed;
  // Without this check, a link with no metadata would get an empty, pressable block under its
  // media.
  if (!(previewImage || title || description || icon || provider_name)) return null;
  // A page can send the name of any other website as its `provider_name`. Show this name only if it
  // matches the host of the link. Otherwise, show the host.
  const host = getHostname(url);
  // Spaces and case are ignored, and the name must equal the second-to-last part of the host. For
  // example, `My Site` becomes `mysite` and matches `mysite.test`, so the card shows `My Site`. On
  // `other.test` the same name fails, and the card shows the host.
  const isSiteName = provider_name?.replaceAll(' ', '').toLowerCase() === host?.split('.').at(-2);
  // This value also stands in for a missing title, so the title line can't show an unmatched name
  // either.
  const provider = isSiteName ? provider_name : host;
  return (
    <PressableEmbed
      accessibilityRole="link"
      onPress={() => openEmbedLink(url, 'link', trackEmbedPressed)}
    >
      <MetaWrapper>
        {previewImage ? (
          <ZelvanFastImage source={{uri: previewImage}} style={PREVIEW_IMAGE} />
        ) : null}
        <MetaInfo>
          <Text weight="bold" numberOfLines={2}>
            {title || provider}
          </Text>
          {description ? (
            <Text size="small" numberOfLines={2}>
              {description}
            </Text>
          ) : null}
          <MetaProvider>
            {icon ? (
              <ZelvanFastImage
                source={{uri: makeResizedImageURL(icon, 'medium')}}
                style={PROVIDER_ICON}
              />
            ) : null}
            {provider ? <MetaProviderName numberOfLines={1}>{provider}</MetaProviderName> : null}
          </MetaProvider>
        </MetaInfo>
      </MetaWrapper>
    </PressableEmbed>
  );
}
