import {StyleSheet, View} from 'react-native';
import {getZelvanDomain} from '#/core/webSite';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import {EmbeddedPage} from '#/platform/EmbeddedPage';
import {useDismissibleOverlay} from '#/ui/overlays';
import {getIframeUrl, isSafePlayerUrl, isVideoHostUrl} from './getIframeUrl';
import {VideoPreview} from './VideoPreview';

/** YouTube's video player works only if it recognizes a desktop browser. */
const DESKTOP_BROWSER =
  'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_14_6) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/77.0.3865.90 Safari/537.36';

/** Handles a link that was pressed in a video player. Opens only links to Twitch and YouTube. */
function openPlayerLink(url: string): void {
  if (isVideoHostUrl(url)) deeplinkOrOpenUrl(url);
}

type PlayerProps = {url: string; stop: () => void; onFullScreen: (isOn: boolean) => void};

function WebPlayer({url, stop, onFullScreen}: PlayerProps) {
  const playerUrl = getIframeUrl(url, true);
  // Stop the video when the app opens another screen. Otherwise, its sound would continue, and a
  // full-screen video would cover that screen.
  useDismissibleOverlay(true, stop);
  return (
    <View style={StyleSheet.absoluteFill}>
      <EmbeddedPage
        url={playerUrl}
        userAgent={playerUrl.includes('youtube') ? DESKTOP_BROWSER : undefined}
        baseUrl={`${getZelvanDomain()}/`}
        onOpenWindow={isVideoHostUrl(url) ? openPlayerLink : undefined}
        onFullScreen={onFullScreen}
        onTerminated={stop}
      />
    </View>
  );
}

type Props = {
  /** The URL of the video site's player. */
  url: string;
  previewImage?: string;
  autoplay?: boolean;
  onPressPlay?: () => void;
  viewable?: boolean;
};

/** A video from another website, in that website's own player. */
export function WebViewVideo({url, previewImage, ...previewProps}: Props) {
  return (
    <VideoPreview {...previewProps} poster={previewImage}>
      {(stop, onFullScreen) =>
        isSafePlayerUrl(url) && <WebPlayer url={url} stop={stop} onFullScreen={onFullScreen} />
      }
    </VideoPreview>
  );
}
