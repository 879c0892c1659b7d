/*
 * Checks that a URL is cut down to its host and port, with or without path and query.
 */
import {getUrlDomain} from './createPostTracking';

test.each([
  ['https://clips.test:8080/a?b', 'clips.test:8080'],
  ['http://clips.test', 'clips.test'],
  ['clips.test/a', 'clips.test'],
  ['HTTPS://clips.test', 'HTTPS:'],
  ['https://clips.test?next=/a#b', 'clips.test'],
])('returns the domain of %s', (url, domain) => expect(getUrlDomain(url)).toBe(domain));
