/*
 * Turns the sandbox's full answers and pushed events into the barest forms that a client has to
 * cope with. `makeBare` returns two functions that share a seed, one draw for empty lists and a
 * record of calls that have found something. A push is first brought into one of its forms by
 * `eitherWay`, then cut down to the fields in `PUSHES` by `pare`, and last goes through
 * `withoutEmpty`. An answer passes a row of checks, and the first that fits decides.
 */
import {Dice} from './drawing/dice';
import type {Call, Reply} from './http';
import type {PushedEvent, World} from './world/world';

/*
 * What the platform promises, and nothing that only this sandbox adds. What is left open may come in
 * any of its ways: a seed draws one for each thing, which then holds for the whole world.
 */

/**
 * Every event that is pushed, with the fields that are sure to come and what it tells. A field stands
 * for all that is in it, "!" takes one out. What isn't in the table doesn't come.
 */
const PUSHES: Record<string, [fields: string, tells: string]> = {
  // private-user-<id>: matches and queues
  match_status_update: ['entity', 'a match of the player is new or has changed, in its short form'],
  match_check_in_update: [
    'entity.id entity.checkIn.checkedIn entity.checkIn.totalCheckedIn',
    'how many have accepted; of the player alone it says nothing',
  ],
  match_manual_result_propose_v2: [
    'entity.id entity.manualResult.agrees',
    'a captain has reported a result: it has to be read',
  ],
  match_manual_result_agree_v2: [
    'entity.id entity.manualResult.agrees',
    'the other captain agrees to it',
  ],
  queue_subscribed: ['entity', 'the player waits in a queue'],
  queue_unsubscribe: [
    'entity.entityId entity.queueId entity.cooldown',
    'the player has left all queues of a hub, perhaps with a cooldown',
  ],

  // private-user-<id>: tournaments
  championshipSubscriptionCreated: [
    'entity.id entity.championship.id',
    'the player has an entry: who else is in it has to be read',
  ],
  championshipSubscriptionUpdated: ['entity.id entity.championship.id', 'that entry has changed'],
  championshipSubscriptionRemoved: [
    'entity.id entity.championship.id entity.subscription.id entity.subscription.championship.id',
    'that entry is gone, or goes on without the player',
  ],
  championshipQueueMatchProposed: ['entity', 'a team for somebody who has come alone'],
  championshipQueueMatchUserReplied: ['entity', 'one of them has accepted'],
  championshipQueueMatchReplied: [
    'entity.championshipId entity.usersResponse entity.matchAccepted',
    'all have accepted, or somebody has not',
  ],
  competition_registration_updated: ['registration', 'who of a sign-up lacks what'],
  competition_registration_deleted: ['id', 'the sign-up is gone'],
  user_screening_progress_updated: [
    'screening_id user_id completed steps.id steps.status',
    'how far the player is in a screening',
  ],

  // private-user-<id>: people, accounts, memberships
  friendship_request_received: ['created_at requesting_user', 'somebody asks to be a friend'],
  friendship_request_updated: [
    'accepted_users.id rejected_users.id requested_users.id',
    'the player has answered or asked, perhaps on another phone',
  ],
  friendship_request_accepted: [
    'requested_user.id receiving_user.id',
    'who was asked is a friend now',
  ],
  hub_left: ['entity.guid', 'the player is no member any more'],
  account_operation_success: [
    'operation entity',
    'a game or a platform is linked: the account there has to be read',
  ],
  account_operation_failed: ['operation type error.code entity', 'it could not be linked'],
  user_subscriptions_updated: [
    'entity !entity.slots !entity.paused',
    'all memberships of the player',
  ],
  user_subscription_paused: ['entity !entity.slots !entity.paused', 'one of them pauses'],
  unread_activity_count_updated: ['entity.id entity.type entity.count', 'what the bell counts'],
  'upload-result': ['entity.id entity.status entity.error.code', 'a file is checked'],

  // room_<match>, democracy-<match>, match_<match>_admin
  match_state_update: ['entity.id entity.state', 'the match is in another state'],
  match_update: [
    'entity.id entity.state entity.captainPick entity.manualResult.agrees',
    'something about the match has changed: what else has to be read',
  ],
  voting_update: ['entity', 'the whole vote, after each turn'],
  ticket_updated: ['entity', 'what the admin does who was called'],

  // queue-<id>
  queue_updated: ['entity', 'the fields of the queue that have changed'],
  quickmatch_availables_update: ['entity', 'how many wait'],

  // championship-<id>, championship-<id>-queue
  championshipUpdated: [
    `entity.id entity.status entity.subscriptionStart entity.subscriptionEnd entity.checkinStart
     entity.checkinClear entity.championshipStart entity.queueConfiguration entity.groups
     entity.totalGroups entity.totalRounds entity.schedule`,
    'the fields of the tournament that may have changed',
  ],
  championshipParticipantsUpdated: [
    'entity.championshipId entity.participants.total',
    'how many take part',
  ],
  championship_results_updated: ['championshipId placement_groups', 'who has come in which place'],
  championshipQueueStatusUpdate: ['entity', 'whether players who come alone may still queue'],

  // premade_team_<id>
  premade_team_updated: ['!members_ids', 'the whole team'],
  premade_team_roles_updated: ['!members_ids', 'the same, with new roles'],
  premade_team_member_invited: ['user', 'somebody may join'],
  premade_team_member_accepted: ['user', 'and has joined'],
  premade_team_member_rejected: ['user', 'or has declined'],
  premade_team_member_quit: ['user', 'a member has left'],
  premade_team_member_kicked: ['user', 'a member was thrown out'],
  premade_team_disbanded: ['nothing', 'there is no team any more'],
};

/** What a service may say when it has nothing to tell. */
const NONE = {
  'a 404': {status: 404, body: {errors: [{code: '404', message: 'Not found'}]}},
  'a 403': {status: 403, body: {errors: [{code: '403', message: 'Not for you'}]}},
  'a 400': {status: 400, body: {message: 'There is none'}},
  'a 204': {status: 204},
  'no payload': {body: {}},
  null: {body: {payload: null}},
} satisfies Record<string, Reply>;
/**
 * The names are also the choices of a draw. A form added to `NONE` becomes a possible answer for a
 * player who has not joined, because that call takes all keys.
 */
type None = keyof typeof NONE;
/** Those that also say that something is gone which was there. */
const GONE: None[] = ['a 404', 'no payload', 'null'];
/**
 * These have an error status in common, unlike `GONE`, so a client can go by the status alone.
 */
const REFUSED: None[] = ['a 404', 'a 403', 'a 400'];

/** The calls whose "none" has no sure form. */
const MAY_HAVE_NONE: [path: string, forms: None[], tells: string][] = [
  [
    '/championships/v1/championship/*/subscription/user/*',
    Object.keys(NONE) as None[],
    'the player has not joined',
  ],
  ['/championships/v1/championship/*/queue/entry', REFUSED, 'the player does not queue alone'],
  ['/screening/v1/screenings/*/users/*/progress', REFUSED, 'the player has not begun'],
  ['/democracy/v1/match/*', GONE, 'nobody votes yet'],
];

/** The codes that clients know have a number. Whatever else a service says is up to it. */
const KNOWN_CODE = /\d/;

/**
 * Picks one of the choices for a named thing. The same name with the same choices gives the same
 * pick throughout a world; with other choices the pick may differ.
 */
type Draw = <T>(thing: string, choices: readonly T[]) => T;
type Fields = Record<string, unknown>;
/**
 * Arrays and byte arrays pass too, so code that means plain objects has to test for those itself.
 */
const isFields = (value: unknown): value is Fields => typeof value === 'object' && value !== null;

/**
 * Keeps the parts of a value that `wanted` covers, going down level by level. `path` is the dotted
 * way to the value, with a dot at its end below the top. Lists hand their own path to their items,
 * so `steps.id` speaks of the `id` of each step. For `entity.id entity.championship.id`, the
 * message `{entity: {id: 1, name: 'x', championship: {id: 2, name: 'y'}}}` becomes `{entity: {id:
 * 1, championship: {id: 2}}}`.
 */
function pare(value: unknown, wanted: string[], path = ''): unknown {
  if (Array.isArray(value)) return value.map(item => pare(item, wanted, path));
  if (!isFields(value)) return value;
  // With nothing but exclusions, such as `!members_ids`, this is empty, and then all other fields
  // are kept.
  const sure = wanted.filter(field => !field.startsWith('!'));
  // A key stays if it leads to a wanted field, as `entity` leads to `entity.id`, or lies below
  // one, as `entity.name` lies below `entity`. The added dots keep `entity.id` from matching
  // `entity.identity`. An exclusion wins over both.
  const isSure = (key: string) =>
    !wanted.includes(`!${key}`) &&
    (!sure.length ||
      sure.some(field => `${field}.`.startsWith(`${key}.`) || `${key}.`.startsWith(`${field}.`)));
  return Object.fromEntries(
    Object.entries(value)
      .filter(([key]) => isSure(path + key))
      .map(([key, item]) => [key, pare(item, wanted, `${path}${key}.`)]),
  );
}

/** A list without entries may be missing, or null. */
function withoutEmpty(value: unknown, how: 'there' | 'missing' | 'null'): unknown {
  if (how === 'there' || !isFields(value)) return value;
  // This has to come before `Object.entries`, which would turn a list into an object with indexes
  // as keys. Items that are null or empty lists stay, so the list keeps its length.
  if (Array.isArray(value)) return value.map(item => withoutEmpty(item, how));
  return Object.fromEntries(
    Object.entries(value).flatMap(([key, item]) => {
      // A null field is treated like an empty list. From `{a: [], b: null, c: 0}`, `missing` makes
      // `{c: 0}` and `null` makes `{a: null, b: null, c: 0}`.
      const isEmpty = item === null || (Array.isArray(item) && !item.length);
      // Emptiness is judged before going down, so an object that loses all its fields stays as
      // `{}`.
      if (!isEmpty) return [[key, withoutEmpty(item, how)]];
      return how === 'null' ? [[key, null]] : [];
    }),
  );
}

/** What may come in two forms, such as a captain's report: to the match's room, or to its players. */
function eitherWay(pushed: PushedEvent, world: World, draw: Draw): PushedEvent[] {
  const {event, message} = pushed;
  const {entity} = message as {entity?: Fields};
  // The subscription comes either inside an outer entity or as the entity itself. `PUSHES` names
  // the ids on both levels, so `pare` keeps them whichever form was drawn.
  if (event === 'championshipSubscriptionRemoved' && draw(event, ['whole', 'wrapped']) === 'whole')
    return [{...pushed, message: {entity: entity?.subscription}}];
  // The length of `agrees` tells how far a report is: one entry makes it a proposal, two an
  // agreement. Without entries the update isn't about a report and stays as it came.
  const {agrees} = (entity?.manualResult ?? {}) as {agrees?: string[]};
  if (event !== 'match_update' || !agrees?.length || draw('report', ['room', 'players']) === 'room')
    return [pushed];
  const report = `match_manual_result_${agrees.length > 1 ? 'agree' : 'propose'}_v2`;
  // One event for the room becomes one for each player of the match, with the same message on
  // their private channels.
  return world.matches
    .playerIdsOf(entity?.id as string)
    .map(id => ({channel: `private-user-${id}`, event: report, message}));
}

/** Words what the services answer and push as barely as they may. */
export function makeBare(seed: number, world: World) {
  // Each draw makes its own `Dice` from the seed and the name, so the number and order of earlier
  // draws can't change a pick.
  const draw: Draw = (thing, choices) => new Dice(`${seed}/${thing}`).pick(choices);
  // Drawn once, so that answers and pushes treat empty lists alike.
  const emptyLists = draw('empty lists', ['there', 'missing', 'null'] as const);
  /** The calls that have found something: it can only be gone. */
  const found = new Set<string>();

  // Rewords the body of an error unless its first code has a digit. `404` goes through unchanged;
  // `join_first` loses its code, and its message is put into one of two forms. Further errors and
  // other fields of the body are then dropped.
  function refusal(path: string, {error, errors, ...body}: Fields): Fields {
    if (path === '/auth/v1/oauth/token') return {error_code: 'AUTH_1', message: 'Sign in again'};
    const [first] = (errors ?? []) as {code?: string; message?: string}[];
    if (!first || KNOWN_CODE.test(first.code ?? '')) return {error, errors, ...body};
    const {message} = first;
    return draw('refusals', [
      {error, message},
      {error, errors: [{code: 'refused', message}]},
    ]);
  }

  return {
    push: (pushed: PushedEvent): PushedEvent[] =>
      eitherWay(pushed, world, draw).flatMap(({message, ...event}) => {
        const [fields] = PUSHES[event.event] ?? [];
        // An event without an entry in the table ends here as an empty list, which `flatMap` takes
        // out.
        if (!fields) return [];
        // Splitting at white space lets an entry in `PUSHES` run over several lines. The word
        // `nothing` there has no special meaning: it matches no field of an ordinary message, so
        // `{}` is left.
        return [{...event, message: withoutEmpty(pare(message, fields.split(/\s+/)), emptyLists)}];
      }),

    // The order of the checks matters. The sandbox's own paths and redirects leave first, and a
    // known "none" is replaced as a whole before `refusal` could reword it as an ordinary error.
    answer({method, path}: Call, reply: Reply): Reply {
      const {status = 200, headers, body} = reply;
      if (path.startsWith('/sandbox/')) return reply;
      // The login page owes nobody the `state` that it was opened with.
      const Location = headers?.Location?.replace(/&state=[^&]*/, '');
      if (Location) return {...reply, headers: {...headers, Location}};
      // A `*` stands for one part of the path, since `[^/]+` stops at a slash, and the anchors
      // keep longer paths out. With other methods than GET this is `false`.
      const none =
        method === 'GET' &&
        MAY_HAVE_NONE.find(([pattern]) => path.match(`^${pattern.replaceAll('*', '[^/]+')}$`));
      if (none && status === 404) {
        const [pattern, forms] = none;
        // The draw goes by the pattern and not by the path, so two tournaments that the player has
        // not joined answer alike. Once this path has answered with 200, the choice is from
        // `GONE`, which has no 400, 403 or 204.
        return NONE[draw(pattern, found.has(path) ? GONE : forms)];
      }
      if (none && status === 200) found.add(path);
      // Bytes count as fields for `isFields`. Without the second check, `refusal` would take the
      // bytes of an error apart like an object.
      if (!isFields(body) || body instanceof Uint8Array) return reply;
      if (status >= 400) return {...reply, body: refusal(path, body)};
      // The payload itself may be the empty list: `{payload: []}` becomes `{}` under `missing` and
      // `{payload: null}` under `null`.
      return 'payload' in body ? {...reply, body: withoutEmpty(body, emptyLists)} : reply;
    },
  };
}
