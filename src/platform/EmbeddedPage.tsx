import {WebView} from 'react-native-webview';

export interface EmbeddedPageProps {
  url: string;
  userAgent?: string;
  /** Our own site, as which the app shows the page. Some players play for nobody else. */
  site: string;
  /** Where a press in the page would have opened a window. Without it, the page opens none. */
  onLeave?: (url: string) => void;
}

const attribute = (value: string) => value.replace(/[&"<>]/g, sign => `&#${sign.charCodeAt(0)};`);

/**
 * Android grants a page of its own whatever the app may use, the camera too, and saves files for it
 * unasked. A frame gets neither, as long as the page around it is of another site.
 */
const framed = (url: string, sandbox: string) => `<!doctype html>
<html>
  <head>
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <style>html, body, iframe {display: block; width: 100%; height: 100%; margin: 0; border: 0; background: black}</style>
  </head>
  <body>
    <iframe src="${attribute(url)}" sandbox="${sandbox}" allow="autoplay; fullscreen"></iframe>
  </body>
</html>`;

/** A page of an outside service inside a screen, such as a video player. */
export function EmbeddedPage({url, userAgent, site, onLeave}: EmbeddedPageProps) {
  const sandbox = `allow-scripts allow-same-origin${onLeave ? ' allow-popups' : ''}`;
  return (
    <WebView
      source={{html: framed(url, sandbox), baseUrl: site}}
      userAgent={userAgent}
      // Any other list has the system open what isn't on it, whoever asks.
      originWhitelist={['*']}
      allowsInlineMediaPlayback
      allowsFullscreenVideo
      mediaPlaybackRequiresUserAction={false}
      onOpenWindow={({nativeEvent}) => onLeave?.(nativeEvent.targetUrl)}
      style={{backgroundColor: 'black'}}
    />
  );
}
