import {Refusal} from '../http';
import type {Pictures} from './pictures';
import {ORGANIZERS, type StoryOrganizer} from './story';

/** The tiers below 4 are verified. */
const TIERS = {[ORGANIZERS.zelvan.id]: 1, [ORGANIZERS.northwind.id]: 2, [ORGANIZERS.lantern.id]: 5};

/** Each organizer has one space, with one application that players may authorise. */
export const spaceIdOf = (organizerId: string) => `space-${organizerId}`;
const clientIdOf = (organizerId: string) => `client-${organizerId}`;

function makeOrganizer(organizer: StoryOrganizer, pictures: Pictures) {
  const level = TIERS[organizer.id] ?? 80;
  return {
    guid: organizer.id,
    name: organizer.name,
    type: level < 80 ? 'organization' : 'user',
    owner: organizer.ownerId,
    avatar: pictures.crest(organizer),
    cover: pictures.cover(organizer),
    tier: {level},
    verified: level < 4,
    partner: level < 80,
  };
}

export type Organizer = ReturnType<typeof makeOrganizer>;

/** Who runs hubs and tournaments. */
export class Organizers {
  readonly all: Organizer[];

  constructor(pictures: Pictures) {
    this.all = Object.values(ORGANIZERS).map(organizer => makeOrganizer(organizer, pictures));
  }

  get(id: string): Organizer {
    const organizer = this.all.find(({guid}) => guid === id);
    if (!organizer) throw new Refusal(404, 'organizer_not_found', 'No such organizer');
    return organizer;
  }

  /** The space whose application has this client id. */
  spaceIdOfClient(clientId?: string): string | undefined {
    const owner = this.all.find(({guid}) => clientIdOf(guid) === clientId);
    return owner && spaceIdOf(owner.guid);
  }

  space(id: string) {
    const owner = this.all.find(({guid}) => spaceIdOf(guid) === id);
    if (!owner) throw new Refusal(404, 'space_not_found', 'No such space');
    return {
      id,
      organizer_id: owner.guid,
      default_client_id: clientIdOf(owner.guid),
      platform: 'web',
    };
  }
}
