import {canOpenExternalUrl} from '#/core/externalUrls';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';

export type EmbedType = 'play' | 'link' | 'image' | 'competition';
export type TrackEmbedPressed = (type: EmbedType, url: string) => void;

/** The linked page itself says where its card leads, so only a page of the web is opened. */
export async function openEmbedLink(url = '', type: EmbedType, track?: TrackEmbedPressed) {
  if (!/^https?:\/\//i.test(url) || !(await canOpenExternalUrl(url).catch(() => false))) return;
  track?.(type, url);
  await deeplinkOrOpenUrl(url);
}
