import {Refusal, type Router} from '../http';
import type {World} from '../world/world';

/**
 * What lies behind a link. Two videos are known, by how their links end: "/videos/highlight" is the
 * platform's own, "/videos/clip" lies with an outside host.
 */
export function addMetadataService(router: Router, world: World): void {
  router.get('/metadata/v2/extract', ({query, headers}) => {
    const url = query.get('url') ?? '';
    const files = `http://${headers.host}/cdn`;
    const {id, nickname} = world.demoPlayer;
    const video = {
      id: url.split('/').at(-1),
      preview_image: `${files}/highlight.jpg`,
      created_at: 1_735_000_000,
      number_of_views: 12_480,
      competition: {id: 'winter-cup', name: 'Winter Cup', type: 'championship'},
      entity: {id, name: nickname, type: 'user'},
    };
    if (url.endsWith('/videos/highlight')) {
      return {body: {url, data: {...video, platform: 'zelvan', url: `${files}/highlight.mp4`}}};
    }
    if (url.endsWith('/videos/clip')) {
      return {body: {url, data: {...video, platform: 'clips', url_embed: `${files}/player.html`}}};
    }
    throw new Refusal(404, 'nothing_found');
  });

  router.post('/engagement/v1/interactions', () => ({status: 204}));
}
