import {runInNewContext} from 'node:vm';
import {act, render, screen} from '@testing-library/react-native';
import {WebView} from 'react-native-webview';
import {backButton} from './backButton';
import {EmbeddedPage} from './EmbeddedPage';
import {fullScreen} from './fullScreen';

const mockInject = jest.fn();
jest.mock('react-native-webview', () => ({
  WebView: class extends require('react').Component {
    injectJavaScript = mockInject;
    render = () => null;
  },
}));

const site = 'https://zelvan.test/';
const webView = () => screen.UNSAFE_getByType(WebView).props;

test("a stranger's player is a frame in our own page, where it can neither film nor leave", () => {
  const url = `https://evil.test/player?a="><script src='b'>`;
  render(<EmbeddedPage url={url} site={site} />);
  const frame = () => {
    const {source} = webView();
    expect(source.baseUrl).toBe(site);
    return /<body>\s*(.+?)\s*<\/body>/s.exec(source.html)?.[1];
  };
  const src = `https://evil.test/player?a=&#34;&#62;&#60;script src='b'&#62;`;
  expect(frame()).toBe(
    `<iframe src="${src}" sandbox="allow-scripts allow-same-origin" allow="autoplay; fullscreen"></iframe>`,
  );

  screen.rerender(<EmbeddedPage url={url} site={site} onLeave={() => {}} />);
  expect(frame()).toContain('sandbox="allow-scripts allow-same-origin allow-popups"');
});

/** The page and the frame in it, as far as the scripts reach. Gives how each kind of phone fills the screen. */
function runScripts() {
  const {source, injectedJavaScriptBeforeContentLoaded: inFrames} = webView();
  const postMessage = (data: string) => act(() => webView().onMessage({nativeEvent: {data}}));
  const heard: Record<string, (event: object) => void> = {};
  const frame = {
    addEventListener(type: string, listener: (event: object) => void) {
      heard[type] = listener;
    },
    document: {
      querySelector: () => ({webkitExitFullscreen: () => heard.webkitendfullscreen?.({})}),
    },
    webkit: {messageHandlers: {ReactNativeWebView: {postMessage}}},
  };
  const document = {
    fullscreenElement: null as object | null,
    onfullscreenchange() {},
    exitFullscreen: () => fill(null),
  };
  const fill = (element: object | null) => {
    document.fullscreenElement = element;
    document.onfullscreenchange();
  };
  const frames = [{postMessage: (data: string) => heard.message?.({data})}];
  const page = {document, frames, ReactNativeWebView: {postMessage}};
  runInNewContext(/<script>(.+?)<\/script>/s.exec(source.html)?.[1] ?? '', page);
  runInNewContext(inFrames, frame);
  mockInject.mockImplementation(script => runInNewContext(script, page));
  return {
    postMessage,
    android: () => fill({}),
    iPhone: () => heard.webkitbeginfullscreen?.({}),
  };
}

test.each(['android', 'iPhone'] as const)(
  'on %s a player gives the whole screen back: to the back button, and to what uncovers the app',
  async phone => {
    let goBack: (() => void) | undefined;
    jest.spyOn(backButton, 'onPress').mockImplementation(listener => {
      goBack = listener;
      return () => {
        goBack = undefined;
      };
    });
    const onFullScreen = jest.fn();
    render(<EmbeddedPage url="https://clips.test/1" site={site} onFullScreen={onFullScreen} />);
    const {postMessage, [phone]: fillScreen} = runScripts();
    postMessage('true');
    expect(onFullScreen).not.toHaveBeenCalled();

    for (const leave of [() => goBack?.(), fullScreen.leave, screen.unmount]) {
      fillScreen();
      expect(onFullScreen).toHaveBeenLastCalledWith(true);
      await leave();
      expect(onFullScreen).toHaveBeenLastCalledWith(false);
      expect(goBack).toBeUndefined();
    }
  },
);
