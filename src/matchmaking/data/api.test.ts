/*
 * Checks the HTTP requests that the matchmaking APIs produce, without a network. An adapter
 * records each request in `calls` and answers with the current `status`. The first test compares
 * method, URL and body with a table, and the second checks how a refused ticket update is handled.
 */
import axios, {type InternalAxiosRequestConfig} from 'axios';
import zelvanApi from '#/core/rest/zelvanApi';
import {lobbyApi} from './lobbies/api';
import {matchApi} from './match/api';
import {queueApi} from './queues/api';
import {ticketApi} from './tickets/api';

const calls: InternalAxiosRequestConfig[] = [];
/**
 * Shared by both tests. The second one sets it to 403 and doesn't reset it, so tests that need
 * successful responses must run before that.
 */
let status = 200;
zelvanApi.setAdapter(async config => {
  calls.push(config);
  return {data: {}, status, statusText: '', headers: {}, config};
});

/**
 * The player fields that a queue request contains by default. Cases spread this object and
 * override what their arguments change, such as `leaderId`.
 */
const me = {playerId: 'me', leaderId: 'me', playerType: 'solo', userIds: ['me']};

/**
 * `sent` is the method and the path with its query. Leave out `body` if the request must have
 * none. The first case shows that slashes, `?` and `#` in an ID must stay within one path segment.
 */
const CASES: [call: () => Promise<unknown>, sent: string, body?: unknown][] = [
  [
    () => matchApi.getMatch('../../users/v1?a#b'),
    'get /match/v2/match/..%2F..%2Fusers%2Fv1%3Fa%23b',
  ],
  [
    () => matchApi.getMatches({entityId: 'cup', state: ['FINISHED', 'ABORTED'], offset: 10}),
    'get /match/v2/match?entityId=cup&state=FINISHED,ABORTED&offset=10',
  ],
  [() => matchApi.getMatches({state: 'SCHEDULED'}), 'get /match/v2/match?state=SCHEDULED'],
  [
    () => matchApi.confirmSubstitution({matchId: 'm', team: 'faction1'}),
    'post /match/v1/substitution/m',
    {matchId: 'm', team: 'faction1'},
  ],
  [
    () => matchApi.updateMatchResults({matchId: 'm', round: 2, winner: 'faction1'}),
    'post /match/v2/match-actions/m/result/2',
    {winner: 'faction1'},
  ],
  [() => matchApi.agree({matchId: 'm'}), 'post /match/v2/manual-result/m/agree'],
  [
    () => queueApi.joinQueue({id: 'q', playerId: 'me', leaderId: 'you', role: 'igl'}),
    'post /queue/v1/player/q',
    {...me, leaderId: 'you', role: 'igl'},
  ],
  [
    () => queueApi.joinQueuesByEntity('hub', 'h', 'me', {playerType: 'party'}),
    'post /queue/v2/player',
    {entityType: 'hub', entityId: 'h', ...me, playerType: 'party'},
  ],
  [() => queueApi.leaveQueue('q', 'me'), 'delete /queue/v1/player/q/me'],
  [
    () => queueApi.setQueuePipelineConfigYAML({queueId: 'q', config: 'a: 1', changeFrozen: true}),
    'put /queue/v2/config/q/pipeline?change_frozen=true',
    'a: 1',
  ],
  [
    () => lobbyApi.getLobbiesByEntity({entityIds: ['a', 'b'], status: ['s'], limit: 3}),
    'get /lobby/v3/lobbies?entity_id=a&entity_id=b&status=s&limit_per_entity=3',
  ],
  [() => lobbyApi.publishLobbyV4({id: 'a/b'}), 'post /lobby/v4/lobbies/a%2Fb:publish'],
  [
    () => lobbyApi.updateLobbyV4({id: 'l', name: 'New'}),
    'post /lobby/v4/lobbies/update',
    {lobby_id: 'l', name: 'New'},
  ],
];

test('sends requests in the format that each service expects', async () => {
  for (const [call, sent, body] of CASES) {
    await call();
    // The rest of the config keeps the base URL, the parameters and their serializer, which
    // `getUri` needs to build the same URL as a real request.
    const {method, data, ...config} = calls.at(-1) as InternalAxiosRequestConfig;
    const path = axios.getUri(config).replace('http://nowhere.test', '');
    // Objects reach the adapter as JSON text, so they are parsed to make the comparison
    // independent of key order. The YAML text `a: 1` doesn't start with a brace and is compared
    // unchanged.
    const isRecord = typeof data === 'string' && data.startsWith('{');
    expect([`${method} ${path}`, isRecord ? JSON.parse(data) : data]).toEqual([sent, body]);
  }
});

test('rejects a forbidden change of a ticket without reporting an error', async () => {
  status = 403;
  const onError = jest.fn();
  zelvanApi.configure({errorHandler: onError});
  const update = {ticketId: 't', status: 'closed', assigneeGuid: 'me'} as const;
  // The adapter itself resolves even with status 403, so this rejection has to come from the code
  // that handles its response.
  await expect(ticketApi.updateTicket(update)).rejects.toMatchObject({status: 403});
  expect(onError).not.toHaveBeenCalled();
});
