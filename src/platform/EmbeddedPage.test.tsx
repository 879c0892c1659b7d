/*
 * Checks the HTML that `EmbeddedPage` hands to the web view, and how full screen and the back
 * button work together. The web view is a stub that draws nothing, so the tests read its props and
 * run the page's script in a Node context. Messages then travel the whole way: script,
 * `onMessage`, state, effect, and back through `injectJavaScript`.
 */
import {runInNewContext} from 'node:vm';
import {act, render, screen} from '@testing-library/react-native';
import {WebView} from 'react-native-webview';
import {backButton} from './backButton';
import {EmbeddedPage} from './EmbeddedPage';

const mockInject = jest.fn();
jest.mock('react-native-webview', () => ({
  WebView: class extends require('react').Component {
    /**
     * `EmbeddedPage` calls this through its ref, which is why the stub is a class with an instance
     * field.
     */
    injectJavaScript = mockInject;
    render = () => null;
  },
}));

const site = 'https://zelvan.test/';
const webView = () => screen.UNSAFE_getByType(WebView).props;

test('embeds an external page in a sandboxed frame', () => {
  const url = `https://evil.test/player?a="><script src='b'>`;
  render(<EmbeddedPage url={url} baseUrl={site} />);
  const frame = () => {
    const {source} = webView();
    expect(source.baseUrl).toBe(site);
    return /<body>\s*(.+?)\s*<\/body>/s.exec(source.html)?.[1];
  };
  // Quotes and angle brackets become character codes, `"` being 34, so the URL can't end the
  // attribute. The apostrophe may stay, because the attribute is in double quotes.
  const src = `https://evil.test/player?a=&#34;&#62;&#60;script src='b'&#62;`;
  expect(frame()).toBe(
    `<iframe src="${src}" sandbox="allow-scripts allow-same-origin" allow="autoplay; fullscreen"></iframe>`,
  );

  screen.rerender(<EmbeddedPage url={url} baseUrl={site} onOpenWindow={() => {}} />);
  expect(frame()).toContain('sandbox="allow-scripts allow-same-origin allow-popups"');
});

/** Runs our page's script. Returns a function that simulates entering or leaving full screen. */
function runPage() {
  const {source} = webView();
  const document = {
    fullscreenElement: null as object | null,
    // A placeholder that the page's script replaces with its own handler as soon as it runs.
    onfullscreenchange() {},
    exitFullscreen: () => changeFullScreen(null),
  };
  const changeFullScreen = (element: object | null) => {
    document.fullscreenElement = element;
    document.onfullscreenchange();
  };
  const page = {document, ReactNativeWebView: {postMessage}};
  runInNewContext(/<script>(.+?)<\/script>/s.exec(source.html)?.[1] ?? '', page);
  // Injected code runs in the same context as the page, so `document.exitFullscreen()` reaches the
  // fake document above and makes the page report the change.
  mockInject.mockImplementation(script => runInNewContext(script, page));
  return changeFullScreen;
}
const postMessage = (data: string) => act(() => webView().onMessage({nativeEvent: {data}}));

test('uses the back button to leave full screen, and releases the button afterwards', () => {
  let goBack: (() => void) | undefined;
  jest.spyOn(backButton, 'onPress').mockImplementation(listener => {
    goBack = listener;
    return () => {
      goBack = undefined;
    };
  });
  const onFullScreen = jest.fn();
  render(<EmbeddedPage url="https://clips.test/1" baseUrl={site} onFullScreen={onFullScreen} />);
  const changeFullScreen = runPage();
  // Messages from the embedded player lack the secret key, and must be ignored.
  postMessage('true');
  expect(onFullScreen).not.toHaveBeenCalled();

  const pressBackInCrashedPage = () => {
    // The injected code now does nothing, so no report comes from the page; only the component's
    // own state change can end full screen.
    mockInject.mockImplementation(() => {});
    goBack?.();
  };
  // Each way must leave full screen off and the button released, since the next round enters
  // again. Unmounting comes last because nothing is left to enter afterwards.
  for (const end of [
    () => goBack?.(),
    () => changeFullScreen(null),
    pressBackInCrashedPage,
    screen.unmount,
  ]) {
    changeFullScreen({});
    expect(onFullScreen).toHaveBeenLastCalledWith(true);
    act(end);
    expect(onFullScreen).toHaveBeenLastCalledWith(false);
    expect(goBack).toBeUndefined();
  }
});
