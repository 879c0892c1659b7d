import {HttpError} from '../http';
import type {Pictures} from './pictures';
import {ORGANIZERS, type StoryOrganizer} from './story';

/** Each organizer's tier. The service sends organizers below tier 4 as verified. */
const TIERS = {[ORGANIZERS.zelvan.id]: 1, [ORGANIZERS.northwind.id]: 2, [ORGANIZERS.lantern.id]: 5};

/** Each organizer has one space with one OAuth app, which players can connect to their account. */
export const getSpaceId = (organizerId: string) => `space-${organizerId}`;
const getClientId = (organizerId: string) => `client-${organizerId}`;

function createOrganizer(organizer: StoryOrganizer, pictures: Pictures) {
  const level = TIERS[organizer.id] ?? 80;
  return {
    guid: organizer.id,
    name: organizer.name,
    type: level < 80 ? 'organization' : 'user',
    owner: organizer.ownerId,
    avatar: pictures.getCrestUrl(organizer),
    cover: pictures.getCoverUrl(organizer),
    tier: {level},
    verified: level < 4,
    partner: level < 80,
  };
}

export type Organizer = ReturnType<typeof createOrganizer>;

/** The organizers of hubs and tournaments. */
export class Organizers {
  readonly allOrganizers: Organizer[];

  constructor(pictures: Pictures) {
    this.allOrganizers = Object.values(ORGANIZERS).map(organizer =>
      createOrganizer(organizer, pictures),
    );
  }

  get(id: string): Organizer {
    const organizer = this.allOrganizers.find(({guid}) => guid === id);
    if (!organizer) throw new HttpError(404, 'organizer_not_found', 'No such organizer');
    return organizer;
  }

  /** Returns the ID of the space whose app uses this OAuth client ID. */
  findSpaceId(clientId?: string): string | undefined {
    const owner = this.allOrganizers.find(({guid}) => getClientId(guid) === clientId);
    return owner && getSpaceId(owner.guid);
  }

  getSpace(id: string) {
    const owner = this.allOrganizers.find(({guid}) => getSpaceId(guid) === id);
    if (!owner) throw new HttpError(404, 'space_not_found', 'No such space');
    return {
      id,
      organizer_id: owner.guid,
      default_client_id: getClientId(owner.guid),
      platform: 'web',
    };
  }
}
