import {canOpenOutside} from '#/core/outsideAddresses';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';

export type EmbedType = 'play' | 'link' | 'image' | 'competition';
export type TrackEmbedPressed = (type: EmbedType, url: string) => void;

/** The linked page itself says where its card leads, so only a page of the web is opened. */
export async function followLink(url = '', type: EmbedType, track?: TrackEmbedPressed) {
  if (!/^https?:\/\//i.test(url) || !(await canOpenOutside(url).catch(() => false))) return;
  track?.(type, url);
  await deeplinkOrOpenUrl(url);
}
