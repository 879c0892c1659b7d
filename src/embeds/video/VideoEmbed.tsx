import {useState} from 'react';
import {FormattedMessage} from 'react-intl';
import {ActivityIndicator} from 'react-native';
import {useAppSelector} from '#/core/store/hooks';
import {selectVideoEmbedData, selectVideoEmbedUrl} from '#/embeds/data/selectors';
import {useEmbedRequest} from '#/embeds/data/useEmbedRequest';
import {type Message, sharedMessages} from '#/l10n/sharedMessages';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {NativeVideo} from './NativeVideo';
import {useVideoTracking} from './useVideoTracking';
import {VideoCaption} from './VideoCaption';
import {VideoBox, VideoPreview} from './VideoPreview';
import {WebViewVideo} from './WebViewVideo';

const CenteredText = styled(Text)`
  text-align: center;
`;

const VideoMessage = ({message}: {message: Message}) => (
  <CenteredText>
    <FormattedMessage {...message} />
  </CenteredText>
);

type Props = {
  /** The link to the video, as it appears in the text. */
  referenceUrl: string;
  /**
   * Where the video is shown, for example "post". If undefined, no analytics events are tracked.
   */
  conversionPoint?: string;
  /** Whether the video's row is on screen. */
  viewable?: boolean;
};

/**
 * Shows the video to which a link leads. Either the platform or another website hosts the video.
 */
export default function VideoEmbed(props: Props) {
  // Lists reuse this component for other videos. Without a `key`, the next video would start by
  // itself if the previous one was playing.
  return <SingleVideo key={props.referenceUrl} {...props} />;
}

function SingleVideo({referenceUrl, conversionPoint, viewable}: Props) {
  const request = useEmbedRequest(referenceUrl);
  const video = useAppSelector(state => selectVideoEmbedData(state, {url: referenceUrl}));
  const url = useAppSelector(state => selectVideoEmbedUrl(state, {url: referenceUrl}));
  const {trackImpression, trackProgress, trackWatched} = useVideoTracking(video, conversionPoint);
  const [hasError, setHasError] = useState(false);

  if (!request) return null;
  if (request.isFetching) {
    return (
      <VideoBox>
        <ActivityIndicator />
      </VideoBox>
    );
  }
  if (!video || !url) {
    return (
      <VideoBox>
        <VideoMessage message={sharedMessages.embedLoadError} />
      </VideoBox>
    );
  }
  if (video.platform !== 'zelvan') {
    return (
      <WebViewVideo
        url={url}
        previewImage={video.preview_image}
        viewable={viewable}
        onPressPlay={trackImpression}
      />
    );
  }
  return (
    <>
      <VideoPreview poster={video.preview_image} viewable={viewable}>
        {stop =>
          hasError ? (
            <VideoMessage message={sharedMessages.playbackError} />
          ) : (
            <NativeVideo
              url={url}
              poster={video.preview_image}
              onProgress={trackProgress}
              onPause={trackWatched}
              onError={() => setHasError(true)}
              onEnd={stop}
            />
          )
        }
      </VideoPreview>
      <VideoCaption video={video} />
    </>
  );
}
