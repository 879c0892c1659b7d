import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {WebView} from 'react-native-webview';
import {backButton} from './backButton';
import {randomId} from './random';

export interface EmbeddedPageProps {
  url: string;
  userAgent?: string;
  /** Our own site, as which the app shows the page. Some players play for nobody else. */
  baseUrl: string;
  /** Where a press in the page would have opened a window. Without it, the page opens none. */
  onOpenWindow?: (url: string) => void;
  /** Told on Android when the page has begun to fill the whole screen, and when that is over. */
  onFullScreen?: (isOn: boolean) => void;
}

const escapeAttribute = (value: string) =>
  value.replace(/[&"<>]/g, sign => `&#${sign.charCodeAt(0)};`);

/**
 * Android grants a page of its own whatever the app may use, the camera too, and saves files for it
 * unasked. A frame gets neither, as long as the page around it is of another site. It could send the
 * app messages, though: those of our page begin with a key.
 */
const createFramePage = (url: string, sandbox: string, key: string) => `<!doctype html>
<html>
  <head>
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <style>html, body, iframe {display: block; width: 100%; height: 100%; margin: 0; border: 0; background: black}</style>
    <script>document.onfullscreenchange = () => ReactNativeWebView.postMessage('${key}' + Boolean(document.fullscreenElement))</script>
  </head>
  <body>
    <iframe src="${escapeAttribute(url)}" sandbox="${sandbox}" allow="autoplay; fullscreen"></iframe>
  </body>
</html>`;

/** A page of an outside service inside a screen, such as a video player. */
export function EmbeddedPage({
  url,
  userAgent,
  baseUrl,
  onOpenWindow,
  onFullScreen,
}: EmbeddedPageProps) {
  const sandbox = `allow-scripts allow-same-origin${onOpenWindow ? ' allow-popups' : ''}`;
  const webView = useRef<WebView>(null);
  const [key] = useState(randomId);
  const [isFullScreen, setIsFullScreen] = useState(false);
  const notifyFullScreen = useEffectEvent((isOn: boolean) => onFullScreen?.(isOn));
  useEffect(() => {
    if (!isFullScreen) return;
    notifyFullScreen(true);
    const stopListening = backButton.onPress(() => {
      webView.current?.injectJavaScript('document.exitFullscreen()');
      // A page that has died doesn't answer: the next press leaves the screen, and takes it away.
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
      source={{html: createFramePage(url, sandbox, key), baseUrl}}
      onMessage={({nativeEvent: {data}}) => {
        if (data.startsWith(key)) setIsFullScreen(data === `${key}true`);
      }}
      userAgent={userAgent}
      // Any other list has the system open what isn't on it, whoever asks.
      originWhitelist={['*']}
      allowsInlineMediaPlayback
      allowsFullscreenVideo
      mediaPlaybackRequiresUserAction={false}
      onOpenWindow={({nativeEvent}) => onOpenWindow?.(nativeEvent.targetUrl)}
      style={{backgroundColor: 'black'}}
    />
  );
}
