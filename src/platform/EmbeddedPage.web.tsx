import type {EmbeddedPageProps} from './EmbeddedPage';

/**
 * The `sandbox` attribute keeps the page from opening windows and from replacing the app in the
 * browser tab.
 */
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
