import {render, screen} from '@testing-library/react-native';
import {WebView} from 'react-native-webview';
import {EmbeddedPage} from './EmbeddedPage';

test("a stranger's player is a frame in our own page, where it can neither film nor leave", () => {
  const url = `https://evil.test/player?a="><script src='b'>`;
  const site = 'https://zelvan.test/';
  render(<EmbeddedPage url={url} site={site} />);
  const frame = () => {
    const {source} = screen.UNSAFE_getByType(WebView).props;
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
