import {WebView} from 'react-native-webview';

export interface HtmlPageProps {
  /** The whole page. It hands texts to the app through `postToApp(text)`. */
  html: string;
  /** The address that the page counts as. */
  baseUrl: string;
  onMessage: (text: string) => void;
}

const POST_TO_APP = 'window.postToApp = text => window.ReactNativeWebView.postMessage(text); true;';

/** A small web page of the app's own. */
export function HtmlPage({html, baseUrl, onMessage}: HtmlPageProps) {
  return (
    <WebView
      source={{html, baseUrl}}
      originWhitelist={['*']}
      injectedJavaScriptBeforeContentLoaded={POST_TO_APP}
      onMessage={({nativeEvent}) => onMessage(nativeEvent.data)}
      style={{backgroundColor: 'transparent'}}
    />
  );
}
