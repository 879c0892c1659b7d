import type {EmbeddedPageProps} from './EmbeddedPage';

/** A frame that may run its player, and neither lead this page away nor open others. */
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
