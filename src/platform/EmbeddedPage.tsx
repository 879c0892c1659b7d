import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {WebView} from 'react-native-webview';
import {backButton} from './backButton';
import {randomId} from './random';

export interface EmbeddedPageProps {
  url: string;
  userAgent?: string;
  /**
   * The URL of our website. The page is told that this website embeds it, because some video
   * players only run on known websites.
   */
  baseUrl: string;
  /** Called when the page tries to open a window. Without this handler, windows are blocked. */
  onOpenWindow?: (url: string) => void;
  /** Called on Android when the page enters or leaves full screen. */
  onFullScreen?: (isOn: boolean) => void;
  /** Called when the system has ended the page to free memory. The page stays black afterwards. */
  onTerminated?: () => void;
}

const escapeAttribute = (value: string) =>
  value.replace(/[&"<>]/g, sign => `&#${sign.charCodeAt(0)};`);

/**
 * Returns a page that shows the external page in a frame. If Android loaded the external page
 * directly, that page could use the app's permissions, e.g. for the camera, and save files. The
 * external page can also send messages to the app, so the messages of our own page start with a
 * secret key.
 */
const createFramePage = (url: string, sandbox: string, secretKey: string) => `<!doctype html>
<html>
  <head>
    <meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1">
    <style>html, body, iframe {display: block; width: 100%; height: 100%; margin: 0; border: 0; background: black}</style>
    <script>document.onfullscreenchange = () => ReactNativeWebView.postMessage('${secretKey}' + Boolean(document.fullscreenElement))</script>
  </head>
  <body>
    <iframe src="${escapeAttribute(url)}" sandbox="${sandbox}" allow="autoplay; fullscreen"></iframe>
  </body>
</html>`;

/** Shows an external page inside a screen, such as a video player. */
export function EmbeddedPage({
  url,
  userAgent,
  baseUrl,
  onOpenWindow,
  onFullScreen,
  onTerminated,
}: EmbeddedPageProps) {
  const sandbox = `allow-scripts allow-same-origin${onOpenWindow ? ' allow-popups' : ''}`;
  const webView = useRef<WebView>(null);
  const [secretKey] = useState(randomId);
  const [isFullScreen, setIsFullScreen] = useState(false);
  const notifyFullScreen = useEffectEvent((isOn: boolean) => onFullScreen?.(isOn));
  useEffect(() => {
    if (!isFullScreen) return;
    notifyFullScreen(true);
    const stopListening = backButton.onPress(() => {
      webView.current?.injectJavaScript('document.exitFullscreen()');
      // Don't wait until the page reports that it has left full screen. A crashed page never
      // reports this, and the user could then no longer close the screen with the back button.
      setIsFullScreen(false);
    });
    return () => {
      stopListening();
      notifyFullScreen(false);
    };
  }, [isFullScreen]);
  return (
    <WebView
      ref={webView}
      source={{html: createFramePage(url, sandbox, secretKey), baseUrl}}
      onMessage={({nativeEvent: {data}}) => {
        // Ignore messages of the embedded page itself, which doesn't know the key.
        if (data.startsWith(secretKey)) setIsFullScreen(data === `${secretKey}true`);
      }}
      userAgent={userAgent}
      // Let the web view load every URL. By default, URLs that don't start with "http" would open
      // in other apps, even without a tap.
      originWhitelist={['*']}
      // If the page could scroll, iPhones wouldn't scroll the list around it when a swipe starts on
      // the page. Players can't move an enlarged page now, so `createFramePage` forbids zooming.
      scrollEnabled={false}
      allowsInlineMediaPlayback
      allowsFullscreenVideo
      mediaPlaybackRequiresUserAction={false}
      onOpenWindow={({nativeEvent}) => onOpenWindow?.(nativeEvent.targetUrl)}
      onContentProcessDidTerminate={onTerminated}
      onRenderProcessGone={onTerminated}
      // Keeps touches from also pressing the view around the page, such as a post.
      onStartShouldSetResponder={() => true}
      style={{backgroundColor: 'black'}}
    />
  );
}
