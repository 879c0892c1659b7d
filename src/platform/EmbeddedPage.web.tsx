import type {EmbeddedPageProps} from './EmbeddedPage';

/** The sandbox lets the page run scripts, but not open windows or navigate away from the app. */
export function EmbeddedPage({url}: EmbeddedPageProps) {
  return (
    <iframe
      src={url}
      title={url}
      sandbox="allow-scripts allow-same-origin"
      allow="autoplay; fullscreen"
      style={{border: 0, width: '100%', height: '100%', background: 'black'}}
    />
  );
}
