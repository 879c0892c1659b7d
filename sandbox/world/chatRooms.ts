/*
 * Turns a room ID into a room by looking up the hub, tournament, match or team that the ID names.
 * No room is stored here: `findRoom` picks a finder by the form of the ID, and the finder builds a
 * new `ChatRoom` from what the world holds at that moment. Callers should therefore look a room up
 * again rather than keep it, or they may miss changes of membership.
 */
import {ORGANIZERS} from './story';
import {getLineUpPlayerIds} from './tournaments/lineUp';
import type {World} from './world';

interface ChatRole {
  id: string;
  name: string;
  type: string;
  color: string;
  ranking: number;
  permissions: string[];
  visibleOnChat: boolean;
}

/**
 * The ID is the name in lower case, so 'Admin' becomes 'admin'. It has to equal the strings that
 * `getRoleIds` returns.
 */
const createRole = (
  name: string,
  color: string,
  ranking: number,
  permissions: string[],
): ChatRole => ({
  id: name.toLowerCase(),
  name,
  color,
  ranking,
  permissions,
  type: 'predefined',
  visibleOnChat: true,
});

const ROLES = {
  admin: createRole('Admin', '#ff7a45', 10, [
    ...['chat_use_embeds', 'chat_mnt_everyone', 'chat_mnt_here', 'chat_msg_delete_any'],
  ]),
  member: createRole('member', '#ffffff', 1000, ['chat_use_embeds']),
};

/** A chat room. Its members are those of the team, hub, tournament or match that it belongs to. */
export class ChatRoom {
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

  /** Only the rooms of hubs and tournaments have roles, because those have an organizer. */
  get roles(): Record<string, ChatRole> | undefined {
    return this.organizerId ? ROLES : undefined;
  }

  hasMember(playerId: string): boolean {
    return this.memberIds.includes(playerId);
  }

  /**
   * Doesn't check membership: an ID that is not in the room gets 'member' too.
   */
  getRoleIds(playerId: string): string[] {
    return this.canDeleteAnyMessage(playerId) ? ['admin', 'member'] : ['member'];
  }

  canDeleteAnyMessage(playerId: string): boolean {
    return this.adminIds.includes(playerId);
  }
}

export const roomIds = {
  team: (id: string) => `team-${id}`,
  hub: (id: string) => `hub-${id}-general`,
  championship: (id: string) => `championship-${id}-general`,
  match: (id: string) => `match-${id}`,
};

/**
 * The organizer's owner comes first and is a member even if `memberIds` leaves them out; the set
 * drops the duplicate if it doesn't. An unknown organizer gives a room without admins that still
 * has roles.
 */
function createOrganizerRoom(name: string, organizerId: string, memberIds: string[]): ChatRoom {
  const organizers = Object.values(ORGANIZERS).filter(({id}) => id === organizerId);
  const adminIds = organizers.map(({ownerId}) => ownerId);
  return new ChatRoom(name, [...new Set([...adminIds, ...memberIds])], {organizerId, adminIds});
}

function findHubRoom(world: World, id: string): ChatRoom | undefined {
  const hub = world.hubs.allHubs.find(other => other.id === id);
  return hub && createOrganizerRoom(hub.name, hub.organizerId, [...hub.members]);
}

function findChampionshipRoom(world: World, id: string): ChatRoom | undefined {
  const tournament = world.tournaments.getAllTournaments().find(other => other.id === id);
  return (
    tournament &&
    createOrganizerRoom(
      tournament.seed.name,
      tournament.seed.organizerId,
      tournament.entries.allEntries.flatMap(getLineUpPlayerIds),
    )
  );
}

function findMatchRoom(world: World, id: string): ChatRoom | undefined {
  const factions = world.matches.getFactions(id);
  const name = factions?.map(faction => faction.name).join(' vs ');
  // Compares with undefined because an empty name still stands for an existing match.
  return name === undefined ? undefined : new ChatRoom(name, world.matches.getPlayerIds(id));
}

function findFactionRoom(world: World, matchId: string, id: string): ChatRoom | undefined {
  const faction = world.matches
    .getFactions(matchId)
    ?.find(other => [other.id, other.key].includes(id));
  return faction && new ChatRoom(faction.name, faction.playerIds);
}

function findTeamRoom(world: World, id: string): ChatRoom | undefined {
  const team = world.teams.find(id);
  return team && new ChatRoom(team.name, team.members_ids);
}

/**
 * The first pattern that matches decides, even if its finder returns nothing. The faction pattern
 * must stay above the team pattern, which matches the same IDs. It splits at the last underscore:
 * 'team-a_b_c' gives 'a_b' and 'c'.
 */
const ROOM_FINDERS: [
  RegExp,
  (world: World, id: string, secondId: string) => ChatRoom | undefined,
][] = [
  [/^hub-(.+)-general$/, findHubRoom],
  [/^championship-(.+)-general$/, findChampionshipRoom],
  [/^match-(.+)$/, findMatchRoom],
  [/^team-(.+)_(.+)$/, findFactionRoom],
  [/^team-(.+)$/, findTeamRoom],
];

export function findRoom(world: World, roomId: string): ChatRoom | undefined {
  for (const [pattern, findById] of ROOM_FINDERS) {
    // Without a match, the empty array leaves `id` undefined and the loop goes on.
    const [, id, secondId = ''] = pattern.exec(roomId) ?? [];
    if (id) return findById(world, id, secondId);
  }
  return undefined;
}
