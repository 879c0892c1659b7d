/*
 * Turns a link into preview data. The route reads a kind and an id from the end of the link's
 * path, and the kind decides which function builds the data. Hub and tournament previews come from
 * the world's records, share the organizer's fields and are marked `internal`. News and video
 * previews consist mostly of fixed text. A link that fits none of these cases ends in a 404.
 */
import {HttpError, type Router} from '../http';
import {TOURNAMENTS} from '../world/story';
import type {World} from '../world/world';

/**
 * Adds the service for link previews. There are previews for hubs, tournaments, "/news/<anything>",
 * "/videos/highlight" (a video of the platform) and "/videos/clip" (a video of another website).
 */
export function addMetadataService(router: Router, world: World): void {
  router.get('/metadata/v2/extract', ({query, headers}) => {
    const url = query.get('url') ?? '';
    // Matches the last two path segments and ignores a query or fragment: `/en/hub/abc-1?x=1`
    // gives `hub` and `abc-1`. With no match the empty array leaves `kind` undefined, which leads
    // to the 404.
    const [, kind, id = ''] = /\/(\w+)\/([\w-]+)(?:[?#].*)?$/.exec(url) ?? [];
    if (kind === 'hub') return {body: {url, internal: true, data: getHubMetadata(id)}};
    if (kind === 'championship')
      return {body: {url, internal: true, data: getTournamentMetadata(id)}};
    if (kind === 'news') return {body: {url, ...getArticleMetadata(id)}};
    if (kind === 'videos' && (id === 'highlight' || id === 'clip')) {
      // The file addresses use the host of this request, so a device can load them from the same
      // address at which it reached the sandbox.
      return {body: {url, ...getVideoMetadata(id, `http://${headers.host}/cdn`)}};
    }
    throw new HttpError(404, 'nothing_found');
  });

  function getOrganizerMetadata(organizer_id: string) {
    const {name, partner} = world.organizers.get(organizer_id);
    return {organizer_id, organizer_name: name, partner};
  }

  function getHubMetadata(id: string) {
    const hub = world.hubs.get(id);
    // The record supplies the descriptive fields, while the organizer's id and the member count
    // are taken from the hub itself.
    const {name, avatar, coverImage, game, region} = world.hubs.toRecord(hub);
    return {
      id,
      data_type: 'hub',
      name,
      avatar,
      cover_image: coverImage,
      game,
      region,
      ...getOrganizerMetadata(hub.organizerId),
      current_player_joined: hub.members.size,
    };
  }

  function getTournamentMetadata(id: string) {
    // `start_date` is `start` divided by 1000 and rounded down, so 90,500 becomes 90.
    const {record, start} = world.tournaments.get(id);
    const {name, coverImage, game, slots, organizerId = '', prizeConfiguration} = record;
    return {
      id,
      data_type: 'championship',
      name,
      cover_image: coverImage,
      game,
      slot: slots,
      ...getOrganizerMetadata(organizerId),
      start_date: Math.floor(start / 1000),
      prize_zelvan_point_total: prizeConfiguration?.zelvanPoints,
    };
  }

  // As a constant this isn't hoisted like the functions around it. The route above may still use
  // it, because its handler runs only after the setup has finished.
  const getArticleMetadata = (id: string) => ({
    title: 'The new season begins on Monday',
    description: 'Two new maps, a shorter veto, and what becomes of your level.',
    preview_image: world.pictures.getPhotoUrl(id),
    provider_name: 'ZELVAN News',
  });

  // Both videos share everything but the end of `data`: `highlight` gets the address of a video
  // file, `clip` that of a player page to embed.
  function getVideoMetadata(id: 'highlight' | 'clip', filesUrl: string) {
    const image = `${filesUrl}/highlight.jpg`;
    const player = `${filesUrl}/player.html`;
    const {id: tournamentId, name} = TOURNAMENTS.autumnClash;
    return {
      title: 'One against four on Harbour',
      provider_name: 'Clips',
      image,
      html_is_video: true,
      mobile_url: player,
      data: {
        id,
        preview_image: image,
        created_at: Math.floor(world.tournaments.get(tournamentId).start / 1000),
        number_of_views: 12_480,
        competition: {id: tournamentId, name, type: 'championship'},
        entity: {id: world.demoPlayer.id, name: world.demoPlayer.nickname, type: 'user'},
        ...(id === 'highlight'
          ? {platform: 'zelvan', url: `${filesUrl}/highlight.mp4`}
          : {platform: 'clips', url_embed: player}),
      },
    };
  }
}
