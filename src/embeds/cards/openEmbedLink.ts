import {canOpenExternalUrl} from '#/core/externalUrls';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';

export type EmbedType = 'play' | 'link' | 'image' | 'competition';
export type TrackEmbedPressed = (type: EmbedType, url: string) => void;

/**
 * Opens the URL of an embed. The URL comes from the linked web page, which can't be trusted. Only
 * allow HTTP and HTTPS, because other URLs could open any app.
 */
export async function openEmbedLink(url = '', type: EmbedType, track?: TrackEmbedPressed) {
  if (!/^https?:\/\//i.test(url) || !(await canOpenExternalUrl(url).catch(() => false))) return;
  track?.(type, url);
  await deeplinkOrOpenUrl(url);
}
