import {StyleSheet, View} from 'react-native';
import {getZelvanDomain} from '#/core/webSite';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import {EmbeddedPage} from '#/platform/EmbeddedPage';
import {getIframeUrl, isOfVideoHost, isSafePlayer} from './iframeUrl';
import {VideoPreview} from './VideoPreview';

/** YouTube's player plays only in what it takes for a desktop browser. */
const DESKTOP_BROWSER =
  'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_14_6) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/77.0.3865.90 Safari/537.36';

/** A known host's player has links to its own site; whatever else it tries is dropped. */
function openOutside(url: string): void {
  if (isOfVideoHost(url)) deeplinkOrOpenUrl(url);
}

type Props = {
  /** Of the player. */
  url: string;
  previewImage?: string;
  autoplay?: boolean;
  onPressPlay?: () => void;
  viewable?: boolean;
};

/** A video of an outside host, in that host's player. */
export function WebViewVideo({url, previewImage, ...preview}: Props) {
  const playerUrl = getIframeUrl(url, true);
  return (
    <VideoPreview {...preview} poster={previewImage}>
      {(_stop, onFullScreen) =>
        isSafePlayer(url) && (
          <View style={StyleSheet.absoluteFill}>
            <EmbeddedPage
              url={playerUrl}
              userAgent={playerUrl.includes('youtube') ? DESKTOP_BROWSER : undefined}
              site={`${getZelvanDomain()}/`}
              onLeave={isOfVideoHost(url) ? openOutside : undefined}
              onFullScreen={onFullScreen}
            />
          </View>
        )
      }
    </VideoPreview>
  );
}
