import {ORGANIZERS} from './story';
import {playersOf} from './tournaments/lineUp';
import type {World} from './world';

interface Role {
  id: string;
  name: string;
  type: string;
  color: string;
  ranking: number;
  permissions: string[];
  visibleOnChat: boolean;
}

const role = (name: string, color: string, ranking: number, permissions: string[]): Role => ({
  id: name.toLowerCase(),
  name,
  color,
  ranking,
  permissions,
  type: 'predefined',
  visibleOnChat: true,
});

const ROLES = {
  admin: role('Admin', '#ff7a45', 10, [
    ...['chat_use_embeds', 'chat_mnt_everyone', 'chat_mnt_here', 'chat_msg_delete_any'],
  ]),
  member: role('member', '#ffffff', 1000, ['chat_use_embeds']),
};

/** A room follows from the team, hub, tournament or match that it belongs to. */
export class Room {
  readonly organizerId?: string;
  private readonly adminIds: string[];

  constructor(
    readonly name: string,
    readonly memberIds: string[],
    options: {organizerId?: string; adminIds?: string[]} = {},
  ) {
    this.organizerId = options.organizerId;
    this.adminIds = options.adminIds ?? [];
  }

  /** Only an organizer's rooms have roles. */
  get roles(): Record<string, Role> | undefined {
    return this.organizerId ? ROLES : undefined;
  }

  admits(playerId: string): boolean {
    return this.memberIds.includes(playerId);
  }

  rolesOf(playerId: string): string[] {
    return this.mayDeleteAny(playerId) ? ['admin', 'member'] : ['member'];
  }

  mayDeleteAny(playerId: string): boolean {
    return this.adminIds.includes(playerId);
  }
}

export const roomIds = {
  team: (id: string) => `team-${id}`,
  hub: (id: string) => `hub-${id}-general`,
  championship: (id: string) => `championship-${id}-general`,
  match: (id: string) => `match-${id}`,
};

function organizersRoom(name: string, organizerId: string, memberIds: string[]): Room {
  const owners = Object.values(ORGANIZERS).filter(({id}) => id === organizerId);
  const adminIds = owners.map(({ownerId}) => ownerId);
  return new Room(name, [...new Set([...adminIds, ...memberIds])], {organizerId, adminIds});
}

function hubRoom(world: World, id: string): Room | undefined {
  const hub = world.hubs.all.find(other => other.id === id);
  return hub && organizersRoom(hub.name, hub.organizerId, [...hub.members]);
}

function championshipRoom(world: World, id: string): Room | undefined {
  const cup = world.tournaments.all().find(other => other.id === id);
  return (
    cup && organizersRoom(cup.seed.name, cup.seed.organizerId, cup.entries.all.flatMap(playersOf))
  );
}

function matchRoom(world: World, id: string): Room | undefined {
  const factions = world.matches.factionsOf(id);
  const name = factions?.map(faction => faction.name).join(' vs ');
  return name === undefined ? undefined : new Room(name, world.matches.playerIdsOf(id));
}

function factionRoom(world: World, matchId: string, id: string): Room | undefined {
  const faction = world.matches
    .factionsOf(matchId)
    ?.find(other => [other.id, other.key].includes(id));
  return faction && new Room(faction.name, faction.playerIds);
}

function teamRoom(world: World, id: string): Room | undefined {
  const team = world.teams.find(id);
  return team && new Room(team.name, team.members_ids);
}

const FINDERS: [RegExp, (world: World, id: string, secondId: string) => Room | undefined][] = [
  [/^hub-(.+)-general$/, hubRoom],
  [/^championship-(.+)-general$/, championshipRoom],
  [/^match-(.+)$/, matchRoom],
  [/^team-(.+)_(.+)$/, factionRoom],
  [/^team-(.+)$/, teamRoom],
];

export function findRoom(world: World, roomId: string): Room | undefined {
  for (const [form, find] of FINDERS) {
    const [, id, secondId = ''] = form.exec(roomId) ?? [];
    if (id) return find(world, id, secondId);
  }
  return undefined;
}
