/*
 * Checks that a video host is recognized by the URL's actual host and HTTPS, not by its name
 * appearing in a path, a longer domain or the user info before "@".
 */
import {isVideoHostUrl} from './getIframeUrl';

test.each([
  ['https://www.youtube.com/watch?v=1', true],
  ['https://twitch.tv', true],
  ['http://www.twitch.tv/ada', false],
  ['https://evil.test/youtube.com', false],
  ['https://youtube.com.evil.test/', false],
  ['https://notyoutube.com/', false],
  ['https://youtube.com:a@evil.test/', false],
])('checks whether %s belongs to a video host: %s', (url, expected) => {
  expect(isVideoHostUrl(url)).toBe(expected);
});
