import {WebView} from 'react-native-webview';

export interface HtmlPageProps {
  /** A complete page with a `<head>`. Its scripts can call `postToApp(text)` to send a message. */
  html: string;
  /**
   * The page runs as if it had been loaded from this URL, because a captcha only works on our
   * website.
   */
  baseUrl: string;
  onMessage: (text: string) => void;
  onOpenWindow: (url: string) => void;
}

/**
 * Defines `postToApp`. This script is part of the page's HTML, because Android doesn't always run
 * the scripts that a web view injects.
 */
const POST_TO_APP =
  '<script>window.postToApp = text => window.ReactNativeWebView.postMessage(text);</script>';

/** Shows a small web page that the app itself provides, such as a captcha. */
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
