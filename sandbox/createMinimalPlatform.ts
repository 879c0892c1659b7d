import {SeededRandom} from './drawing/SeededRandom';
import type {ApiRequest, ApiResponse} from './http';
import type {RealtimeEvent, World} from './world/world';

/*
 * Reduces the sandbox's responses and events to what the real platform guarantees, so that tests
 * fail if the app relies on more. Where the platform may use several formats, a seed picks one.
 */

/**
 * The guaranteed events, each with its guaranteed fields and its meaning. A field includes all
 * fields nested in it, except for those excluded with "!". All other events are dropped.
 */
const EVENTS: Record<string, [fields: string, meaning: string]> = {
  // Channel private-user-<id>: matches and queues
  match_status_update: [
    'entity',
    'a match of the player was created or has changed; contains a summary of the match',
  ],
  match_check_in_update: [
    'entity.id entity.checkIn.checkedIn entity.checkIn.totalCheckedIn',
    'the number of players who have accepted, but not whether this player has',
  ],
  match_manual_result_propose_v2: [
    'entity.id entity.manualResult.agrees',
    'a captain has reported a result, which must be requested',
  ],
  match_manual_result_agree_v2: [
    'entity.id entity.manualResult.agrees',
    'the other captain has confirmed the result',
  ],
  queue_subscribed: ['entity', 'the player has joined a queue'],
  queue_unsubscribe: [
    'entity.entityId entity.queueId entity.cooldown',
    'the player has left all queues of a hub, and may have a cooldown',
  ],

  // Channel private-user-<id>: tournaments
  championshipSubscriptionCreated: [
    'entity.id entity.championship.id',
    'the player has joined a tournament; the team must be requested',
  ],
  championshipSubscriptionUpdated: [
    'entity.id entity.championship.id',
    'the team that plays the tournament has changed',
  ],
  championshipSubscriptionRemoved: [
    'entity.id entity.championship.id entity.subscription.id entity.subscription.championship.id',
    'the player or the whole team has left the tournament',
  ],
  championshipQueueMatchProposed: ['entity', 'a team is proposed to a player who joined alone'],
  championshipQueueMatchUserReplied: ['entity', 'a player has accepted the proposed team'],
  championshipQueueMatchReplied: [
    'entity.championshipId entity.usersResponse entity.matchAccepted',
    'all players have accepted the proposed team, or one has not',
  ],
  competition_registration_updated: [
    'registration',
    'which requirements the players of a registration do not meet',
  ],
  competition_registration_deleted: ['id', 'the registration was deleted'],
  user_screening_progress_updated: [
    'screening_id user_id completed steps.id steps.status',
    'the progress of the player in a screening',
  ],

  // Channel private-user-<id>: friends, accounts and memberships
  friendship_request_received: [
    'created_at requesting_user',
    'the player has received a friend request',
  ],
  friendship_request_updated: [
    'accepted_users.id rejected_users.id requested_users.id',
    'the player has sent or answered friend requests, possibly on another device',
  ],
  friendship_request_accepted: [
    'requested_user.id receiving_user.id',
    'a friend request was accepted',
  ],
  hub_left: ['entity.guid', 'the player is no longer a member of the hub'],
  account_operation_success: [
    'operation entity',
    'a game or platform account was linked and must be requested',
  ],
  account_operation_failed: ['operation type error.code entity', 'the account could not be linked'],
  user_subscriptions_updated: [
    'entity !entity.slots !entity.paused',
    'all memberships of the player',
  ],
  user_subscription_paused: ['entity !entity.slots !entity.paused', 'a membership was paused'],
  unread_activity_count_updated: [
    'entity.id entity.type entity.count',
    'the number of unread notifications',
  ],
  'upload-result': [
    'entity.id entity.status entity.error.code',
    'the result of checking an uploaded file',
  ],

  // Channels room_<match>, democracy-<match> and match_<match>_admin
  match_state_update: ['entity.id entity.state', 'the match has changed its state'],
  match_update: [
    'entity.id entity.state entity.captainPick entity.manualResult.agrees',
    'the match has changed; all other fields must be requested',
  ],
  voting_update: ['entity', 'the complete vote after each turn'],
  ticket_updated: ['entity', 'the state of a request for an admin'],

  // Channel queue-<id>
  queue_updated: ['entity', 'the fields of the queue that have changed'],
  quickmatch_availables_update: ['entity', 'the number of waiting players'],

  // Channels championship-<id> and championship-<id>-queue
  championshipUpdated: [
    `entity.id entity.status entity.subscriptionStart entity.subscriptionEnd entity.checkinStart
     entity.checkinClear entity.championshipStart entity.queueConfiguration entity.groups
     entity.totalGroups entity.totalRounds entity.schedule`,
    'the fields of the tournament that may have changed',
  ],
  championshipParticipantsUpdated: [
    'entity.championshipId entity.participants.total',
    'the number of participants',
  ],
  championship_results_updated: ['championshipId placement_groups', 'the placements'],
  championshipQueueStatusUpdate: [
    'entity',
    'whether players without a team can still join the queue',
  ],

  // Channel premade_team_<id>
  premade_team_updated: ['!members_ids', 'the whole team'],
  premade_team_roles_updated: ['!members_ids', 'the whole team, after roles have changed'],
  premade_team_member_invited: ['user', 'a player was invited'],
  premade_team_member_accepted: ['user', 'the invited player has joined'],
  premade_team_member_rejected: ['user', 'the invited player has declined'],
  premade_team_member_quit: ['user', 'a member has left'],
  premade_team_member_kicked: ['user', 'a member was removed'],
  premade_team_disbanded: ['nothing', 'the team was disbanded'],
};

/** The different responses that services may send if a record doesn't exist. */
const EMPTY_RESPONSES = {
  'a 404': {status: 404, body: {errors: [{code: '404', message: 'Not found'}]}},
  'a 403': {status: 403, body: {errors: [{code: '403', message: 'Forbidden'}]}},
  'a 400': {status: 400, body: {message: 'Not found'}},
  'a 204': {status: 204},
  'no payload': {body: {}},
  null: {body: {payload: null}},
} satisfies Record<string, ApiResponse>;
type EmptyResponse = keyof typeof EMPTY_RESPONSES;
/** The responses that services may send after a record was deleted. */
const GONE_RESPONSES: EmptyResponse[] = ['a 404', 'no payload', 'null'];
const ERROR_RESPONSES: EmptyResponse[] = ['a 404', 'a 403', 'a 400'];

type EmptyEndpoint = [path: string, variants: EmptyResponse[], meaning: string];
/** Endpoints that may use different responses for a missing record, and what it means there. */
const ENDPOINTS_WITH_EMPTY_RESPONSES: EmptyEndpoint[] = [
  [
    '/championships/v1/championship/*/subscription/user/*',
    Object.keys(EMPTY_RESPONSES) as EmptyResponse[],
    'the player has not joined',
  ],
  [
    '/championships/v1/championship/*/queue/entry',
    ERROR_RESPONSES,
    'the player is not in the queue',
  ],
  [
    '/screening/v1/screenings/*/users/*/progress',
    ERROR_RESPONSES,
    'the player has not started the screening',
  ],
  ['/democracy/v1/match/*', GONE_RESPONSES, 'the vote has not started'],
];

const findEndpointWithEmptyResponses = (path: string) =>
  ENDPOINTS_WITH_EMPTY_RESPONSES.find(([pattern]) =>
    path.match(`^${pattern.replaceAll('*', '[^/]+')}$`),
  );

/** Only error codes with a digit, such as "comp_br47", are guaranteed. Others may change. */
const KNOWN_ERROR_CODE = /\d/;

type PickVariant = <T>(thing: string, choices: readonly T[]) => T;
type JsonObject = Record<string, unknown>;
const isJsonObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null;

/** Whether a field such as "entity.id" is the field "entity" or is nested in it. */
const isWithin = (field: string, parent: string) =>
  field === parent || field.startsWith(`${parent}.`);

/** Whether a field must be kept. `fields` has the format of the table `EVENTS`. */
function isGuaranteed(field: string, fields: string[]): boolean {
  if (fields.includes(`!${field}`)) return false;
  const includedFields = fields.filter(included => !included.startsWith('!'));
  if (includedFields.length === 0) return true;
  // Also keep the parents of included fields. Their other children are removed later.
  return includedFields.some(included => isWithin(field, included) || isWithin(included, field));
}

/** Removes all fields that aren't guaranteed. `parentPath` is empty or ends with a dot. */
function pickGuaranteedFields(value: unknown, fields: string[], parentPath = ''): unknown {
  if (Array.isArray(value))
    return value.map(item => pickGuaranteedFields(item, fields, parentPath));
  if (!isJsonObject(value)) return value;
  return Object.fromEntries(
    Object.entries(value)
      .filter(([key]) => isGuaranteed(parentPath + key, fields))
      .map(([key, item]) => [key, pickGuaranteedFields(item, fields, `${parentPath}${key}.`)]),
  );
}

/** Omits empty lists and null fields, or sets all of them to null, because services may do both. */
function replaceEmptyValues(value: unknown, replacement: 'there' | 'missing' | 'null'): unknown {
  if (replacement === 'there' || !isJsonObject(value)) return value;
  if (Array.isArray(value)) return value.map(item => replaceEmptyValues(item, replacement));
  return Object.fromEntries(
    Object.entries(value).flatMap(([key, item]) => {
      const isEmpty = item === null || (Array.isArray(item) && !item.length);
      if (!isEmpty) return [[key, replaceEmptyValues(item, replacement)]];
      return replacement === 'null' ? [[key, null]] : [];
    }),
  );
}

/**
 * Returns an event as the platform may send it. A captain's result, for example, may be sent to the
 * match's channel or to each of its players.
 */
function getEventVariants(
  realtimeEvent: RealtimeEvent,
  world: World,
  pickVariant: PickVariant,
): RealtimeEvent[] {
  const {event, message} = realtimeEvent;
  const {entity} = message as {entity?: JsonObject};
  if (event === 'championshipSubscriptionRemoved') {
    const isWrapped = pickVariant(event, ['whole', 'wrapped']) === 'wrapped';
    return isWrapped
      ? [realtimeEvent]
      : [{...realtimeEvent, message: {entity: entity?.subscription}}];
  }
  const {agrees} = (entity?.manualResult ?? {agrees: []}) as {agrees: string[]};
  const isReportedResult = event === 'match_update' && agrees.length > 0;
  if (!isReportedResult || pickVariant('report', ['room', 'players']) === 'room')
    return [realtimeEvent];
  const reportEvent = `match_manual_result_${agrees.length > 1 ? 'agree' : 'propose'}_v2`;
  return world.matches
    .getPlayerIds(entity?.id as string)
    .map(id => ({channel: `private-user-${id}`, event: reportEvent, message}));
}

/** Creates the functions that remove everything from events and responses that isn't guaranteed. */
export function createMinimalPlatform(seed: number, world: World) {
  const pickVariant: PickVariant = (thing, choices) =>
    new SeededRandom(`${seed}/${thing}`).pick(choices);
  const emptyValueReplacement = pickVariant('empty lists', ['there', 'missing', 'null'] as const);
  /** Paths that have returned a record before. If they return a 404 now, the record was deleted. */
  const foundPaths = new Set<string>();

  /** Returns the response to a request for a missing record, if it can have several formats. */
  function createEmptyResponse(path: string): ApiResponse | undefined {
    const endpoint = findEndpointWithEmptyResponses(path);
    if (!endpoint) return undefined;
    const [pattern, variants] = endpoint;
    const possibleVariants = foundPaths.has(path) ? GONE_RESPONSES : variants;
    return EMPTY_RESPONSES[pickVariant(pattern, possibleVariants)];
  }

  function createErrorBody(path: string, {error, errors, ...body}: JsonObject): JsonObject {
    if (path === '/auth/v1/oauth/token') return {error_code: 'AUTH_1', message: 'Sign in again'};
    const [first] = (errors ?? []) as {code?: string; message?: string}[];
    if (!first || KNOWN_ERROR_CODE.test(first.code ?? '')) return {error, errors, ...body};
    const {message} = first;
    return pickVariant('refusals', [
      {error, message},
      {error, errors: [{code: 'refused', message}]},
    ]);
  }

  return {
    rewriteEvent: (realtimeEvent: RealtimeEvent): RealtimeEvent[] =>
      getEventVariants(realtimeEvent, world, pickVariant).flatMap(({message, ...event}) => {
        const [fields] = EVENTS[event.event] ?? [];
        if (!fields) return [];
        return [
          {
            ...event,
            message: replaceEmptyValues(
              pickGuaranteedFields(message, fields.split(/\s+/)),
              emptyValueReplacement,
            ),
          },
        ];
      }),

    rewriteResponse({method, path}: ApiRequest, response: ApiResponse): ApiResponse {
      const {status = 200, headers, body} = response;
      if (path.startsWith('/sandbox/')) return response;
      // The platform's login page may omit the `state` parameter when it redirects to the app.
      const Location = headers?.Location?.replace(/&state=[^&]*/, '');
      if (Location) return {...response, headers: {...headers, Location}};
      const emptyResponse =
        method === 'GET' && status === 404 ? createEmptyResponse(path) : undefined;
      if (emptyResponse) return emptyResponse;
      if (method === 'GET' && status === 200) foundPaths.add(path);
      if (!isJsonObject(body) || body instanceof Uint8Array) return response;
      if (status >= 400) return {...response, body: createErrorBody(path, body)};
      return 'payload' in body
        ? {...response, body: replaceEmptyValues(body, emptyValueReplacement)}
        : response;
    },
  };
}
