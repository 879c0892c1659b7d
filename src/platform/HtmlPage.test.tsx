import {runInNewContext} from 'node:vm';
import {render, screen} from '@testing-library/react-native';
import {WebView} from 'react-native-webview';
import {captchaPage} from '#/verification/captchaPage';
import {HtmlPage} from './HtmlPage';

test('a solved captcha reaches the app through nothing but the page itself', () => {
  const html = captchaPage({script: 'https://captcha.test/api.js', siteKey: 'key'});
  const nothing = () => {};
  render(<HtmlPage html={html} baseUrl="" onMessage={nothing} onLeave={nothing} />);
  const {source} = screen.UNSAFE_getByType(WebView).props;

  const postMessage = jest.fn();
  const window = {ReactNativeWebView: {postMessage}};
  const turnstile = {
    render: (_: string, {callback}: {callback: (token: string) => void}) => callback('solved'),
  };
  const scripts = [...source.html.matchAll(/<script>(.+?)<\/script>/gs)].map(([, code]) => code);
  runInNewContext(`${scripts.join('\n')}\nshowCaptcha();`, {window, turnstile});
  expect(postMessage).toHaveBeenCalledWith('solved');
});
