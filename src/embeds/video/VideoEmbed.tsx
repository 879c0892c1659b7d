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

const Centered = styled(Text)`
  text-align: center;
`;

const Notice = ({message}: {message: Message}) => (
  <Centered>
    <FormattedMessage {...message} />
  </Centered>
);

type Props = {
  /** The video's link. */
  referenceUrl: string;
  /** Where the video is shown. Without it nobody is told that it was watched. */
  conversionPoint?: string;
  /** Whether the video's row is on screen. */
  viewable?: boolean;
};

/** The video behind a link: one of the platform's own, or of an outside host. */
export default function VideoEmbed(props: Props) {
  // A list hands this view on to other videos, and nothing of the last one may stay.
  return <OneVideo key={props.referenceUrl} {...props} />;
}

function OneVideo({referenceUrl, conversionPoint, viewable}: Props) {
  const request = useEmbedRequest(referenceUrl);
  const video = useAppSelector(state => selectVideoEmbedData(state, {url: referenceUrl}));
  const url = useAppSelector(state => selectVideoEmbedUrl(state, {url: referenceUrl}));
  const {trackImpression, followProgress, trackWatched} = useVideoTracking(video, conversionPoint);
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
        <Notice message={sharedMessages.embedLoadError} />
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
            <Notice message={sharedMessages.playbackError} />
          ) : (
            <NativeVideo
              url={url}
              poster={video.preview_image}
              onProgress={followProgress}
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
