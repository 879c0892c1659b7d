import type {Player} from './players';
import {
  GAMES,
  HUBS,
  MISSIONS,
  makeId,
  type Named,
  ORGANIZERS,
  POSTS,
  playerId,
  TEAMS,
  TOURNAMENTS,
} from './story';
import type {World} from './world';

interface Profile {
  id: string;
  type: string;
  name: string;
  avatar?: string;
}

export interface Activity {
  id: string;
  type: string;
  version: number;
  recipient: Profile;
  reference: Profile;
  interactors: Profile[];
  count: number;
  status: 'unread' | 'read';
  /** Sent as the text of a number. */
  created_at: string;
  data?: Record<string, unknown>;
}

/** Something that can happen to a player. */
interface Happening {
  type: string;
  /** Of what it is about; a player unless said otherwise. */
  reference?: Named & {type: string};
  /** Who did it first; anybody unless said otherwise. */
  who?: string;
  /** How many did it; one unless said otherwise. */
  by?: number;
  data?: Record<string, unknown>;
  version?: number;
}

const CUP = {...TOURNAMENTS.winterCup, type: 'championship'};
const OPEN = {...TOURNAMENTS.nightOpen, type: 'tournament'};
const POST = {id: POSTS.clutch.id, type: 'post', name: ''};
const COMMENT = {id: POSTS.clutch.commentId, type: 'comment', name: ''};
const MISSION = {...MISSIONS.fiveWins, type: 'mission'};
const onPost = {post_id: POST.id, profile_id: playerId('demo'), profile_type: 'user'};
const inCup = {
  championshipName: CUP.name,
  game: GAMES.siege.shortName,
  gameMode: GAMES.siege.modeName,
  nonComplyingUsers: [],
};

/** One of each kind, the latest first. */
const HAPPENINGS: readonly Happening[] = [
  {type: 'follow', by: 3},
  {type: 'post_like_created', reference: POST, by: 5, data: onPost},
  {type: 'comment_created', reference: POST, data: onPost},
  {type: 'user_friendship_accepted', who: playerId('Jun')},
  {
    type: 'user_mission_completed',
    reference: MISSION,
    data: {reward_type: 'zelvan_points', reward_points_amount: 12_500},
  },
  {type: 'mention', reference: POST, by: 2, data: onPost},
  {
    type: 'user_team_invite',
    reference: {...TEAMS.paperTigers, type: 'team'},
    who: playerId('PaperTiger'),
  },
  {type: 'championship_join_requirements_updated', reference: CUP, data: inCup},
  {type: 'user_points_updated', data: {amount: 250}},
  {type: 'comment_like_created', reference: COMMENT, data: onPost},
  {type: 'repost_created', reference: POST, data: onPost},
  {type: 'post_mention', reference: POST, data: onPost},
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
  {type: 'championship_screening_completion_required', reference: CUP, data: inCup},
  {
    type: 'championship_subscription_join_requirements_missing_reminder',
    reference: CUP,
    data: inCup,
  },
  {
    type: 'championship_user_subscription_removed',
    reference: CUP,
    data: {reason: 'regularRemoval', championship_name: CUP.name},
  },
  {type: 'championship_user_subscription_removed_unmet_requirements', reference: CUP, data: inCup},
  {
    type: 'tournament_invitation_request',
    reference: OPEN,
    data: {tournament_name: OPEN.name},
  },
  {
    type: 'tournament_player_left',
    reference: OPEN,
    data: {tournament_name: OPEN.name},
  },
  {type: 'user_joined_campaign', reference: MISSION, data: {}},
  {
    type: 'reward_not_claimed_reminder',
    reference: MISSION,
    data: {organizer_name: ORGANIZERS.northwind.name},
  },
  {type: 'shop_order_expiration_reminder', data: {organizer_name: ORGANIZERS.northwind.name}},
  {type: 'drop_not_claimed_reminder', data: {drop_type: 'SKIN'}},
  {type: 'referred_user_created', by: 2},
  {type: 'referred_user_processed', data: {game: 'cs2'}},
  {type: 'platform_relationship_imported'},
  {type: 'sheriff_action', data: {action: 'WARNING', reason: 'mic spam'}},
  {type: 'user_ban_created', data: {reason_type: 'verbal abuse'}},
  {type: 'judge_case_reminder'},
];

/** Each service has its own name for the picture of what it tells about. The first that fits counts. */
const PICTURE_FIELDS: [types: RegExp, field: string][] = [
  [/^championship_user_subscription_removed$/, 'championship_avatar'],
  [/^championship_/, 'championshipAvatar'],
  [/^shop_order_/, 'item_image_url'],
  [/^drop_/, 'drop_image_url'],
  [/^reward_/, 'reward_image_url'],
  [/^user_joined_campaign/, 'mission_notification_image'],
];

/** What happens next, in turn, when the demo player asks for more. */
const NEXT = HAPPENINGS.slice(0, 6);
/** Of these what is nobody's own. */
const NEXT_FOR_ANYBODY = NEXT.filter(({type}) =>
  ['follow', 'user_mission_completed', 'mention'].includes(type),
);
const UNREAD_AT_START = 3;
const MINUTE = 60_000;

const profileOf = ({id, nickname, avatar}: Player): Profile => ({
  id,
  type: 'user',
  name: nickname,
  avatar,
});

/** What has happened to each player. Only the demo player's world has a past. */
export class Activities {
  /** The newest first, by player. */
  private readonly feeds = new Map<string, Activity[]>();
  private happened = 0;

  constructor(private readonly world: World) {
    const begin = world.now();
    const {demoPlayer} = world;
    // The last ones come close together, the first ones are weeks old.
    for (let i = HAPPENINGS.length - 1; i >= 0; i--) {
      this.add(demoPlayer, HAPPENINGS[i] as Happening, begin - (i + 1) ** 3 * MINUTE);
    }
    for (const activity of this.of(demoPlayer.id).slice(UNREAD_AT_START)) activity.status = 'read';
  }

  of(playerId: string): Activity[] {
    return this.feeds.get(playerId) ?? [];
  }

  unreadOf(player: Player) {
    const count = this.of(player.id).filter(({status}) => status === 'unread').length;
    return {...profileOf(player), count};
  }

  markAsRead(player: Player, activities: readonly Activity[]): void {
    for (const activity of activities) activity.status = 'read';
    this.pushCount(player);
  }

  /** Something happens to a player now. */
  happen(player = this.world.demoPlayer, happening?: Happening): Activity {
    const next = player === this.world.demoPlayer ? NEXT : NEXT_FOR_ANYBODY;
    const chosen = happening ?? (next[this.happened % next.length] as Happening);
    const activity = this.add(player, chosen, this.world.now());
    this.pushCount(player);
    return activity;
  }

  private pushCount(player: Player): void {
    const entity = this.unreadOf(player);
    this.world.pushToPlayer(player.id, 'unread_activity_count_updated', {entity});
  }

  private pictureFields(type: string, reference?: Named): Record<string, string> {
    const field = PICTURE_FIELDS.find(([types]) => types.test(type))?.[1];
    return field ? {[field]: this.world.pictures.crest(reference ?? {id: type})} : {};
  }

  private profileOfThing(thing: Named & {type: string}): Profile {
    const {id, type, name} = thing;
    return {id, type, name, ...(name && {avatar: this.world.pictures.crest(thing)})};
  }

  private add(
    recipient: Player,
    {type, reference, who, by = 1, data, version = 1}: Happening,
    time: number,
  ): Activity {
    const number = ++this.happened;
    const others = [...this.world.players.values()].filter(player => player !== recipient);
    const first = who ? others.findIndex(({id}) => id === who) : number;
    const interactors = Array.from({length: by}, (_, i) =>
      profileOf(others[(first + i) % others.length] as Player),
    );
    const activity: Activity = {
      id: makeId(6, number),
      type,
      version,
      recipient: profileOf(recipient),
      reference: reference ? this.profileOfThing(reference) : (interactors[0] as Profile),
      interactors,
      count: by,
      status: 'unread',
      created_at: String(time),
      data: data && {...data, ...this.pictureFields(type, reference)},
    };
    this.feeds.set(recipient.id, [activity, ...this.of(recipient.id)]);
    return activity;
  }
}
