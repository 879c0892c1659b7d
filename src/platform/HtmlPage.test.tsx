/*
 * Runs the scripts of a captcha page as `HtmlPage` hands them to the web view, with fakes for the
 * browser and the captcha library. The token must reach `postMessage` through the HTML's own
 * scripts alone, even after a failed download.
 */
import {runInNewContext} from 'node:vm';
import {render, screen} from '@testing-library/react-native';
import {WebView} from 'react-native-webview';
import {createCaptchaPage} from '#/verification/createCaptchaPage';
import {HtmlPage} from './HtmlPage';

test('sends the solved captcha to the app without injected scripts', () => {
  const html = createCaptchaPage({script: 'https://captcha.test/api.js', siteKey: 'key'});
  const nothing = () => {};
  render(<HtmlPage html={html} baseUrl="" onMessage={nothing} onOpenWindow={nothing} />);
  const {source} = screen.UNSAFE_getByType(WebView).props;

  const postMessage = jest.fn();
  const window = {ReactNativeWebView: {postMessage}};
  const turnstile = {
    render: (_: string, {callback}: {callback: (token: string) => void}) => callback('solved'),
  };
  // Collects the script tags, so that the test can make the first download fail.
  const loaded: {src?: string; onerror?: () => void}[] = [];
  const document = {createElement: () => ({}), head: {append: (tag: object) => loaded.push(tag)}};
  // Skips the delay and passes on the third argument, as a real timer does, so a delayed retry
  // runs at once.
  const setTimeout = (run: (pause: number) => void, _: number, next: number) => run(next);
  // Matches only tags without attributes, which hold inline code.
  const scripts = [...source.html.matchAll(/<script>(.+?)<\/script>/gs)].map(([, code]) => code);
  const page = {window, turnstile, document, setTimeout};
  runInNewContext(scripts.join('\n'), page);
  loaded[0]?.onerror?.();
  expect(loaded.map(({src}) => src)).toEqual(
    Array(2).fill('https://captcha.test/api.js?onload=showCaptcha'),
  );
  // Plays the library's part: the `onload` parameter names this function as the one to call after
  // loading.
  runInNewContext('showCaptcha();', page);
  expect(postMessage).toHaveBeenCalledWith('solved');
});
