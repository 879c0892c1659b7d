import {WebView} from 'react-native-webview';

export interface HtmlPageProps {
  /** A complete page with a `<head>`. Its scripts can call `postToApp(text)` to send a message. */
  html: string;
  /** The address that the web view treats as the page's own. It isn't requested. */
  baseUrl: string;
  onMessage: (text: string) => void;
  /** Called when the page tries to open a window. */
  onOpenWindow: (url: string) => void;
}

/** Added to the page's HTML, because Android doesn't always run injected scripts. */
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
