import {WebView} from 'react-native-webview';

export interface HtmlPageProps {
  /** The whole page, with a head. It hands texts to the app through `postToApp(text)`. */
  html: string;
  /** The address that the page counts as. */
  baseUrl: string;
  onMessage: (text: string) => void;
  /** Where a press would have opened a window of its own. */
  onOpenWindow: (url: string) => void;
}

/** In the page itself: Android doesn't always run what is injected into one. */
const POST_TO_APP =
  '<script>window.postToApp = text => window.ReactNativeWebView.postMessage(text);</script>';

/** A small web page of the app's own. */
export function HtmlPage({html, baseUrl, onMessage, onOpenWindow}: HtmlPageProps) {
  return (
    <WebView
      source={{html: html.replace('<head>', `$&${POST_TO_APP}`), baseUrl}}
      originWhitelist={['*']}
      onMessage={({nativeEvent}) => onMessage(nativeEvent.data)}
      onOpenWindow={({nativeEvent}) => onOpenWindow(nativeEvent.targetUrl)}
      style={{backgroundColor: 'transparent'}}
    />
  );
}
