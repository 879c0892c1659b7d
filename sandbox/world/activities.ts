import type {Player} from './players';
import {
  GAMES,
  getPlayerId,
  HUBS,
  MISSIONS,
  makeId,
  type NamedEntity,
  ORGANIZERS,
  POSTS,
  TEAMS,
  TOURNAMENTS,
} from './story';
import type {World} from './world';

interface ActivityProfile {
  id: string;
  type: string;
  name: string;
  avatar?: string;
}

export interface Activity {
  id: string;
  type: string;
  version: number;
  recipient: ActivityProfile;
  reference: ActivityProfile;
  interactors: ActivityProfile[];
  count: number;
  status: 'unread' | 'read';
  /** Unix time in milliseconds, sent as a string. */
  created_at: string;
  data?: Record<string, unknown>;
}

interface ActivityReference extends NamedEntity {
  type: string;
  /** The URL of the entity's picture. Defaults to a picture that is generated from the `id`. */
  avatar?: string;
}

/** A template for an entry in a player's notification list. */
interface ActivitySeed {
  type: string;
  /** What the activity is about, such as a post. Defaults to the first player in `interactors`. */
  reference?: ActivityReference;
  /** The first player who caused the activity. Defaults to any player. */
  actorId?: string;
  /** The number of players who caused the activity. Defaults to 1. */
  actorCount?: number;
  data?: Record<string, unknown>;
  version?: number;
}

const CUP_REFERENCE = {...TOURNAMENTS.winterCup, type: 'championship'};
const OPEN_REFERENCE = {...TOURNAMENTS.nightOpen, type: 'tournament'};
const POST_REFERENCE = {id: POSTS.clutch.id, type: 'post', name: ''};
const COMMENT_REFERENCE = {id: POSTS.clutch.commentId, type: 'comment', name: ''};
const MISSION_REFERENCE = {...MISSIONS.fiveWins, type: 'mission'};
const POST_DATA = {
  post_id: POST_REFERENCE.id,
  profile_id: getPlayerId('demo'),
  profile_type: 'user',
};
const CUP_DATA = {
  championshipName: CUP_REFERENCE.name,
  game: GAMES.siege.shortName,
  gameMode: GAMES.siege.modeName,
  nonComplyingUsers: [],
};

/** The demo player's initial activities: one of each type, newest first. */
const ACTIVITY_SEEDS: readonly ActivitySeed[] = [
  {type: 'follow', actorCount: 3},
  {type: 'post_like_created', reference: POST_REFERENCE, actorCount: 5, data: POST_DATA},
  {type: 'comment_created', reference: POST_REFERENCE, data: POST_DATA},
  {type: 'user_friendship_accepted', actorId: getPlayerId('Jun')},
  {
    type: 'user_mission_completed',
    reference: MISSION_REFERENCE,
    data: {reward_type: 'zelvan_points', reward_points_amount: 12_500},
  },
  {type: 'mention', reference: POST_REFERENCE, actorCount: 2, data: POST_DATA},
  {
    type: 'user_team_invite',
    reference: {...TEAMS.paperTigers, type: 'team'},
    actorId: getPlayerId('PaperTiger'),
  },
  {type: 'championship_join_requirements_updated', reference: CUP_REFERENCE, data: CUP_DATA},
  {type: 'user_points_updated', data: {amount: 250}},
  {type: 'comment_like_created', reference: COMMENT_REFERENCE, data: POST_DATA},
  {type: 'repost_created', reference: POST_REFERENCE, data: POST_DATA},
  {type: 'post_mention', reference: POST_REFERENCE, data: POST_DATA},
  {type: 'user_ban_notify', data: {reason: 'verbal abuse'}, version: 1},
  {type: 'user_elo_reverted', data: {rating_delta: 25, reason: 'cheating'}},
  {
    type: 'user_division_changed',
    data: {
      action: 'promotion',
      division: 'Gold',
      season: 3,
      matchmaking_name: HUBS.openLeague.name,
    },
  },
  {type: 'drop_status_updated', data: {drop_type: 'ZELVAN_POINTS', drop_quantity: 500}},
  {
    type: 'shop_order_created',
    data: {
      type: 'season_end_reward',
      item_name: 'gloves',
      division: 'silverElite',
      season_number: 2,
      game: 'cs2',
    },
  },
  {type: 'championship_screening_completion_required', reference: CUP_REFERENCE, data: CUP_DATA},
  {
    type: 'championship_subscription_join_requirements_missing_reminder',
    reference: CUP_REFERENCE,
    data: CUP_DATA,
  },
  {
    type: 'championship_user_subscription_removed',
    reference: CUP_REFERENCE,
    data: {reason: 'regularRemoval', championship_name: CUP_REFERENCE.name},
  },
  {
    type: 'championship_user_subscription_removed_unmet_requirements',
    reference: CUP_REFERENCE,
    data: CUP_DATA,
  },
  {
    type: 'tournament_invitation_request',
    reference: OPEN_REFERENCE,
    data: {tournament_name: OPEN_REFERENCE.name},
  },
  {
    type: 'tournament_player_left',
    reference: OPEN_REFERENCE,
    data: {tournament_name: OPEN_REFERENCE.name},
  },
  {type: 'user_joined_campaign', reference: MISSION_REFERENCE, data: {}},
  {
    type: 'reward_not_claimed_reminder',
    reference: MISSION_REFERENCE,
    data: {organizer_name: ORGANIZERS.northwind.name},
  },
  {type: 'shop_order_expiration_reminder', data: {organizer_name: ORGANIZERS.northwind.name}},
  {type: 'drop_not_claimed_reminder', data: {drop_type: 'SKIN'}},
  {type: 'referred_user_created', actorCount: 2},
  {type: 'referred_user_processed', data: {game: 'cs2'}},
  {type: 'platform_relationship_imported'},
  {type: 'sheriff_action', data: {action: 'WARNING', reason: 'mic spam'}},
  {type: 'user_ban_created', data: {reason_type: 'verbal abuse'}},
  {type: 'judge_case_reminder'},
];

/** Each service has its own field for an activity's picture. The first matching pattern counts. */
const PICTURE_FIELDS: [types: RegExp, field: string][] = [
  [/^championship_user_subscription_removed$/, 'championship_avatar'],
  [/^championship_/, 'championshipAvatar'],
  [/^shop_order_/, 'item_image_url'],
  [/^drop_/, 'drop_image_url'],
  [/^reward_/, 'reward_image_url'],
  [/^user_joined_campaign/, 'mission_notification_image'],
];

/** The activities that `notify` adds to the demo player's list in turn. */
const NEXT_ACTIVITIES = ACTIVITY_SEEDS.slice(0, 6);
/** Other players only get these. The rest is about the posts and friends of the demo player. */
const NEXT_ACTIVITIES_FOR_ANYBODY = NEXT_ACTIVITIES.filter(({type}) =>
  ['follow', 'user_mission_completed', 'mention'].includes(type),
);
const UNREAD_AT_START = 3;
const MINUTE = 60_000;

const toProfile = ({id, nickname, avatar}: Player): ActivityProfile => ({
  id,
  type: 'user',
  name: nickname,
  avatar,
});

/** The players' notification lists. Only the demo player's list has entries at the start. */
export class Activities {
  /** Each player's activities, newest first. */
  private readonly activitiesByPlayer = new Map<string, Activity[]>();
  private activityCount = 0;

  constructor(private readonly world: World) {
    const startTime = world.now();
    const {demoPlayer} = world;
    // The newest activities are minutes old and the oldest ones weeks, to cover all relative times.
    for (let i = ACTIVITY_SEEDS.length - 1; i >= 0; i--) {
      this.add(demoPlayer, ACTIVITY_SEEDS[i] as ActivitySeed, startTime - (i + 1) ** 3 * MINUTE);
    }
    for (const activity of this.getActivities(demoPlayer.id).slice(UNREAD_AT_START))
      activity.status = 'read';
  }

  getActivities(playerId: string): Activity[] {
    return this.activitiesByPlayer.get(playerId) ?? [];
  }

  getUnreadSummary(player: Player) {
    const count = this.getActivities(player.id).filter(({status}) => status === 'unread').length;
    return {...toProfile(player), count};
  }

  markAsRead(player: Player, activities: readonly Activity[]): void {
    for (const activity of activities) activity.status = 'read';
    this.emitUnreadCount(player);
  }

  /** Adds an activity, by default the next predefined one, and sends the player's unread count. */
  notify(player = this.world.demoPlayer, customSeed?: ActivitySeed): Activity {
    const nextSeeds =
      player === this.world.demoPlayer ? NEXT_ACTIVITIES : NEXT_ACTIVITIES_FOR_ANYBODY;
    const seed = customSeed ?? (nextSeeds[this.activityCount % nextSeeds.length] as ActivitySeed);
    const activity = this.add(player, seed, this.world.now());
    this.emitUnreadCount(player);
    return activity;
  }

  private emitUnreadCount(player: Player): void {
    const entity = this.getUnreadSummary(player);
    this.world.emitToPlayer(player.id, 'unread_activity_count_updated', {entity});
  }

  private getPictureFields(type: string, reference?: NamedEntity): Record<string, string> {
    const field = PICTURE_FIELDS.find(([types]) => types.test(type))?.[1];
    return field ? {[field]: this.world.pictures.getCrestUrl(reference ?? {id: type})} : {};
  }

  private toReferenceProfile(reference: ActivityReference): ActivityProfile {
    const {id, type, name, avatar = this.world.pictures.getCrestUrl(reference)} = reference;
    return {id, type, name, ...(name && {avatar})};
  }

  private add(
    recipient: Player,
    {type, reference, actorId, actorCount = 1, data, version = 1}: ActivitySeed,
    time: number,
  ): Activity {
    const number = ++this.activityCount;
    const otherPlayers = [...this.world.players.values()].filter(player => player !== recipient);
    const firstIndex = actorId ? otherPlayers.findIndex(({id}) => id === actorId) : number;
    const interactors = Array.from({length: actorCount}, (_, i) =>
      toProfile(otherPlayers[(firstIndex + i) % otherPlayers.length] as Player),
    );
    const activity: Activity = {
      id: makeId(6, number),
      type,
      version,
      recipient: toProfile(recipient),
      reference: reference
        ? this.toReferenceProfile(reference)
        : (interactors[0] as ActivityProfile),
      interactors,
      count: actorCount,
      status: 'unread',
      created_at: String(time),
      data: data && {...data, ...this.getPictureFields(type, reference)},
    };
    this.activitiesByPlayer.set(recipient.id, [activity, ...this.getActivities(recipient.id)]);
    return activity;
  }
}
