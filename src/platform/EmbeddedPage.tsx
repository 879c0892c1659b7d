import {WebView} from 'react-native-webview';

export interface EmbeddedPageProps {
  url: string;
  userAgent?: string;
  /** Who shows the page. Some players refuse to play without; browsers tell it by themselves. */
  referrer: string;
  /** Where a press in the page would have led. The page itself never leaves its address. */
  onLeave: (url: string) => void;
}

/** A page of an outside service inside a screen, such as a video player. */
export function EmbeddedPage({url, userAgent, referrer, onLeave}: EmbeddedPageProps) {
  return (
    <WebView
      source={{uri: url, headers: {Referer: referrer}}}
      userAgent={userAgent}
      originWhitelist={['*']}
      allowsInlineMediaPlayback
      allowsFullscreenVideo
      mediaPlaybackRequiresUserAction={false}
      // Android would open what asks for a window of its own in one that nobody sees.
      setSupportMultipleWindows={false}
      onShouldStartLoadWithRequest={request => {
        // iPhones also ask for the frames inside the page.
        if (request.url === url || request.isTopFrame === false) return true;
        onLeave(request.url);
        return false;
      }}
      style={{backgroundColor: 'black'}}
    />
  );
}
