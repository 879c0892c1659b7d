/*
 * Runs `RestClient` against an HTTP server on localhost, so axios, its retries and the client's
 * interceptors are tested together. The server records a request in `calls` and replies with the
 * next entry of `answers`, or with an empty 200 when none is left. Crash reports go into `reports`
 * and use up no answer. Except where the timeout or a missing base URL is checked, a test queues
 * answers, sends requests through an endpoint and then looks at what arrived. Client and arrays
 * are replaced before each test, so no token, setting or leftover answer carries over.
 */
import {createServer, type IncomingMessage, type ServerResponse} from 'node:http';
import type {AddressInfo} from 'node:net';
import {inspect} from 'node:util';
import {endSession} from '#/core/store/session';
import {ConfigKey, type Endpoint, NO_RETRIES, READ_ONLY_POST, RestClient} from './client';
import {handleZelvanApiErrors} from './handleZelvanApiErrors';
import {callWithSecrets} from './secrets';

interface Call {
  method?: string;
  url?: string;
  headers: IncomingMessage['headers'];
  body: string;
}

/**
 * An answer is a function and not plain data, so that it can also drop the connection or depend on
 * the request through `response.req`.
 */
type Answer = (response: ServerResponse) => void;

const json =
  (status: number, body: unknown = {}): Answer =>
  response => {
    response.writeHead(status, {'Content-Type': 'application/json'}).end(JSON.stringify(body));
  };
/**
 * Closes the connection without a status, so axios rejects with an error that has no `response`.
 * The request was already read and recorded, so the attempt still counts in `calls`.
 */
const lost: Answer = response => response.destroy();

let calls: Call[] = [];
let answers: Answer[] = [];
// biome-ignore lint/suspicious/noExplicitAny: reports can contain any JSON
let reports: any[] = [];

const server = createServer(async (request, response) => {
  // The whole body is read before an answer is taken. For requests sent at the same time, the
  // order in `calls` is therefore the order in which their bodies were complete.
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk);
  const {method, url, headers} = request;
  const body = Buffer.concat(chunks).toString();
  // Reports are sent in the background. If they took an answer or were listed in `calls`, they
  // would shift the queue and change the counts of the tests.
  if (url === '/sandbox/records/crash-reports') {
    reports.push(JSON.parse(body));
    json(204)(response);
    return;
  }
  calls.push({method, url, headers, body});
  // An answer is taken per attempt, not per call of the client, so a retry gets the next one. With
  // `[lost]` queued, the first attempt fails and the second gets the default 200.
  (answers.shift() ?? json(200))(response);
});

let api: RestClient;
const reportFailures = () => api.configure({[ConfigKey.ErrorHandler]: handleZelvanApiErrors});
/**
 * A failed request rejects without waiting for its report, so the tests poll for it. If too few
 * reports arrive, this doesn't return and the test times out.
 */
const untilReported = async (count: number) => {
  while (reports.length < count) await new Promise(resolve => setTimeout(resolve, 5));
};

// Port 0 lets the system choose a free port, which is known only once the server listens. That is
// why `beforeEach` reads it and not the module itself.
beforeAll(() => new Promise<void>(resolve => server.listen(0, resolve)));
afterAll(() => {
  server.closeAllConnections();
  server.close();
});
beforeEach(() => {
  const baseUrl = `http://localhost:${(server.address() as AddressInfo).port}`;
  process.env.ZELVAN_API_BASE_URL = baseUrl;
  [calls, answers, reports] = [[], [], []];
  // Without `retry: true`, `createEndpoint` attaches no retries, and neither a repeated request
  // nor a repeated DELETE could be tested.
  api = new RestClient({baseUrl, retry: true});
});

test('requests contain the current token and referer unless the caller overrides them', async () => {
  const users = api.createEndpoint('/users/v1/');
  const own = {headers: {Authorization: 'Basic own'}};
  await users.get('me');
  api.setAccessToken('first');
  api.setReferer('ios');
  // The client writes its token after the caller's headers, so `Basic own` is replaced by `Bearer
  // first` here. The caller's header gets through in the next request because of `withAuth:
  // false`.
  await users.get('/me', own);
  await users.post('', 'a=1', {...own, withAuth: false});
  api.clearAccessToken();
  await users.delete('/me', {data: {sure: true}});

  // The service path ends with a slash and the paths come with and without one, but axios joins
  // them with a single slash. An empty path leaves the service path as it is.
  expect(calls.map(({method, url, body}) => [method, url, body])).toEqual([
    ['GET', '/users/v1/me', ''],
    ['GET', '/users/v1/me', ''],
    ['POST', '/users/v1/', 'a=1'],
    ['DELETE', '/users/v1/me', '{"sure":true}'],
  ]);
  expect(calls.map(({headers}) => [headers.authorization, headers['zelvan-referer']])).toEqual([
    [undefined, undefined],
    ['Bearer first', 'ios'],
    ['Basic own', 'ios'],
    [undefined, 'ios'],
  ]);
});

test('paths cannot lead outside of their service', async () => {
  const users = api.createEndpoint('/users/v1');
  await users.get('http://elsewhere.example/me');
  // The `..` is allowed here because it comes after the question mark, where it can't change the
  // route.
  await users.get('//elsewhere.example/me?from=/../here');
  expect(calls.map(call => call.url)).toEqual([
    '/users/v1/http://elsewhere.example/me',
    '/users/v1/elsewhere.example/me?from=/../here',
  ]);
  // URL parsers read all of these as `..`: they decode `%2e` in either case, treat a backslash as
  // a slash and drop tabs. For example, `/.\t./b` becomes `/../b`.
  for (const path of ['/../../auth/v1/x', '..', '/a/%2e%2E/b', '/a\\..\\b', '/.\t./b']) {
    await expect(users.get(path)).rejects.toThrow('/users/v1');
  }
  // Still the two requests from above, because a bad path is rejected before anything is sent.
  expect(calls).toHaveLength(2);
});

test.each([
  {call: true, endpoint: false, client: false, key: 'userId'},
  {call: false, endpoint: true, client: true, key: 'user_id'},
  {call: undefined, endpoint: true, client: false, key: 'userId'},
  {call: undefined, endpoint: undefined, client: true, key: 'userId'},
  {call: undefined, endpoint: undefined, client: false, key: 'user_id'},
])('converts response keys as set by the call, the endpoint or the client: %j', async row => {
  api.configure({convertResponseKeys: row.client});
  const users = api.createEndpoint('/users/v1', {convertResponseKeys: row.endpoint});
  // The second answer shows that error bodies keep their keys in every row, because the conversion
  // runs only after a success.
  answers = [json(200, {list: [{user_id: 1}]}), json(400, {error_code: 1})];
  const options = {convertResponseKeys: row.call};
  expect((await users.get('/a', options)).data).toEqual({list: [{[row.key]: 1}]});
  await expect(users.get('/a', options)).rejects.toMatchObject({
    response: {data: {error_code: 1}},
  });
});

test.each([200, 403])(
  'after an HTML page with status %d, a read is retried and a write fails',
  async status => {
    const page: Answer = response => response.writeHead(status).end('\n<!DOCTYPE html><p>Log in');
    // The read uses up the first two answers and the POST the last. The POST isn't retried, since
    // it might have been processed before the page was returned.
    answers = [page, json(200, {payload: 1}), page];
    const users = api.createEndpoint('/users/v1');
    expect((await users.get('me')).data).toEqual({payload: 1});
    const error = await users.post('me').catch(error => error);
    expect([error.code, error.response]).toEqual(['ERR_NETWORK', undefined]);
  },
);

test('requests have a timeout', async () => {
  // The adapter replaces the network and returns the timeout from the request's settings as data,
  // so the test needn't wait for it to pass.
  api.setAdapter(async config => ({data: config.timeout, status: 200, config}) as never);
  expect((await api.createEndpoint('/users/v1').get('me')).data).toBe(15_000);
});

test.each([
  ['the same user', () => {}, ['Bearer old', 'Bearer new']],
  ['no other user', endSession, ['Bearer old']],
])('after a rejected token, the request is resent for %s', async (_, meanwhile, bearers) => {
  // Only the first attempt is refused. If the request is resent, it gets the default 200.
  answers = [json(401, {error: 'invalid_token'})];
  api.setAccessToken('old');
  api.configure({
    async replaceToken() {
      meanwhile();
      api.setAccessToken('new');
      return true;
    },
  });
  // The request is rejected if the session ended while the token was replaced, and both outcomes
  // are fine here. What counts is which tokens were sent.
  await Promise.allSettled([api.createEndpoint('/users/v1').post('me')]);
  expect(calls.map(({headers}) => headers.authorization)).toEqual(bearers);
});

test.each([
  ['get', 'Unauthorized', 2],
  ['get', {errors: [{code: 'unauthorized', message: 'Token expired'}]}, 2],
  // A write isn't repeated, because the reason for the 401 may be a wrong password.
  ['put', {errors: [{code: 'unauthorized', message: 'Token expired'}]}, 1],
] as const)(
  'only a read is resent after a 401 that does not mention the token: %s, %j',
  async (method, body, sent) => {
    const refusal: Answer = response =>
      typeof body === 'string' ? response.writeHead(401).end(body) : json(401, body)(response);
    let tokens = 0;
    const renew = () => api.setAccessToken(`token ${++tokens}`);
    const replaceToken = jest.fn(async () => {
      renew();
      return true;
    });
    api.configure({replaceToken});
    // Sets `token 1`. A request without a token isn't resent after a 401, so `replaceToken`
    // wouldn't be called at all.
    renew();
    const users = api.createEndpoint('/users/v1');
    answers = [refusal];
    await users[method]('me').catch(() => {});
    expect(calls).toHaveLength(sent);

    // If a new token doesn't help, the token isn't the reason for the 401 and isn't replaced again.
    answers = Array(9).fill(refusal);
    // For GET, `a` is refused with `token 2`, resent with `token 3` and refused again, so the
    // endpoint remembers `token 3` as valid. `b`, `a` and `c` then fail without a renewal. With
    // the one for `me`, that makes two calls of `replaceToken`.
    for (const id of ['a', 'b', 'a', 'c']) await users[method](id).catch(() => {});
    expect(replaceToken).toHaveBeenCalledTimes(method === 'get' ? 2 : 0);
    // `token 4` differs from the remembered one, so the next 401 of a read may lead to a renewal
    // again.
    renew();
    await users[method]('a').catch(() => {});
    expect(replaceToken).toHaveBeenCalledTimes(method === 'get' ? 3 : 0);
  },
);

describe('a failed request', () => {
  test('is only reported once if the next reads fail too', async () => {
    const errorHandler = jest.fn();
    api.configure({errorHandler});
    // The first 503 is reported and the next two are not. The 200 ends the series, so the last 503
    // is reported again, which makes two.
    answers = [503, 503, 503, 200, 503].map(status => json(status));
    // Without retries, each `get` takes exactly one answer. Otherwise the first call would use up
    // all three 503s and the 200.
    const list = api.createEndpoint('/match/v1', {retries: 0});
    for (let i = 0; i < 5; i++) await list.get('list').catch(() => undefined);
    expect(errorHandler).toHaveBeenCalledTimes(2);
  });

  test('is retried if that is safe, and reported only after the last attempt', async () => {
    const users = api.createEndpoint('/users/v1');
    answers = [lost, json(200, {ok: true})];
    expect((await users.get('/a', {retries: 1})).data).toEqual({ok: true});

    const seen: unknown[] = [];
    api.configure({errorHandler: error => seen.push(error)});
    answers = [json(503), json(503)];
    const error = await users.put('/b', {}, {retries: 1}).catch(reason => reason);
    expect(seen).toEqual([error]);
    // The handler and the caller get the same object, not just an equal one.
    expect(seen[0]).toBe(error);
    expect(calls.map(call => call.url)).toEqual(
      ['/a', '/a', '/b', '/b'].map(path => `/users/v1${path}`),
    );
  });

  test('is retried if it is a POST that only reads', async () => {
    const users = api.createEndpoint('/users/v1');
    // A lost response and a 503 are both retried, so this takes three attempts. The 404 below
    // isn't retried, which makes four calls in all.
    answers = [lost, json(503), json(200, {ok: true})];
    expect((await users.post('/list', {ids: ['a']}, READ_ONLY_POST)).data).toEqual({ok: true});
    answers = [json(404)];
    await expect(users.post('/list', {}, READ_ONLY_POST)).rejects.toThrow();
    expect(calls).toHaveLength(4);
  });

  test.each<[number, string, (list: Endpoint) => Promise<unknown>, Answer, number[]]>([
    [1, 'a GET', list => list.get('a'), json(500), [500, 500]],
    [1, 'a read-only POST', list => list.post('a', {}, READ_ONLY_POST), json(500), [500, 500]],
    [2, 'a write', list => list.put('a'), json(500), [500, 500]],
    [2, 'a GET whose response was lost', list => list.get('a'), lost, [500, 500]],
    [2, 'a GET after a 404', list => list.get('a'), json(500), [500, 404]],
    [2, 'a GET after a single error', list => list.get('a'), json(500), [500]],
  ])(
    'gets %d attempt(s) after earlier server errors: %s',
    async (attempts, _, send, answer, earlierStatuses) => {
      const list = api.createEndpoint('/list/v1');
      // The first error is at time 0 and a second one at 60,000 ms. The span between them just
      // reaches the limit for an outage. After a single error the span is 0, however late the next
      // request is.
      const clock = jest.spyOn(Date, 'now').mockReturnValue(0);
      for (const status of earlierStatuses) {
        answers = [json(status)];
        // Failures are remembered per endpoint and path, so these requests use the same `list` and
        // the path `a` that is tested afterwards.
        await list.get('a', NO_RETRIES).catch(() => undefined);
        clock.mockReturnValue(60_000);
      }
      calls = [];
      // With one answer queued, a second attempt gets the default 200, so the result is either one
      // attempt or two.
      answers = [answer];
      await send(list).catch(() => undefined);
      // Restored before the check, so that a failed expectation can't leave the clock frozen for
      // later tests.
      clock.mockRestore();
      expect(calls).toHaveLength(attempts);
    },
  );

  test.each([
    ['a POST with an error response', 'post', {}, json(503)],
    ['a POST whose response was lost', 'post', {}, lost],
    ['a PATCH whose response was lost', 'patch', {}, lost],
    ['a GET without retries', 'get', {retries: 0}, json(503)],
    ['a GET with a 404', 'get', {}, json(404)],
  ] as const)('is not retried: %s', async (_, method, options, answer) => {
    answers = [answer];
    const users = api.createEndpoint('/users/v1');
    // `get` takes its options as the second argument, because it has no body.
    const sent = method === 'get' ? users.get('/a', options) : users[method]('/a', {}, options);
    await expect(sent).rejects.toThrow();
    expect(calls).toHaveLength(1);
  });

  test('counts as success if a retried DELETE gets a 404, but not if the first attempt does', async () => {
    const teams = api.createEndpoint('/teams/v1');
    const held = new Set(['/teams/v1/mine', '/teams/v1/ours']);
    // `Set.delete` returns true only if the record was still there. The first DELETE thus removes
    // it and loses the response, and later ones get a 404.
    const remove: Answer = response =>
      held.delete(String(response.req.url)) ? lost(response) : json(404)(response);
    const outcomeOf = (sent: Promise<{data: unknown}>) =>
      sent.then(
        ({data}) => data,
        error => error.response.status,
      );
    answers = [remove, remove];
    expect(await outcomeOf(teams.delete('mine'))).toEqual({});
    // The record is gone after the first attempt, the second is lost and the third gets the 404.
    // Success doesn't depend on the 404 coming right after the removal.
    answers = [remove, lost, remove];
    expect(await outcomeOf(teams.delete('ours'))).toEqual({});
    // `mine` was removed above, so this 404 answers a first attempt and stays an error.
    answers = [remove];
    expect(await outcomeOf(teams.delete('mine'))).toBe(404);
    held.add('/teams/v1/mine');
    api.setAccessToken('old');
    api.configure({replaceToken: async () => true});
    // The retry after the lost response gets a 401, and the request resent after it a 404. This
    // counts as success only because the resent request takes over the retry count of the failed
    // one.
    answers = [remove, json(401, {error: 'invalid_token'}), remove];
    expect(await outcomeOf(teams.delete('mine'))).toEqual({});
    // After a retry, only a 404 counts as success.
    answers = [lost, json(403)];
    expect(await outcomeOf(teams.delete('mine'))).toBe(403);
    // The same sequence as for a DELETE, but a PUT to a missing record has changed nothing, so its
    // 404 remains an error.
    answers = [lost, json(404)];
    expect(await outcomeOf(teams.put('mine'))).toBe(404);
  });

  test('is reported with placeholders for the ids in its path', async () => {
    reportFailures();
    const [a, b] = ['0a1b2c3d-0000-4000-8000-00000000000a', '0a1b2c3d-0000-4000-8000-00000000000b'];
    answers = [json(400, {errors: [{code: 'no', message: 'Not now'}]})];
    const missions = api.createEndpoint('/missions/v1');
    await missions.patch(`/${a}/users/${b}/progress`, {step: 2}).catch(() => undefined);
    await untilReported(1);
    const shared = {
      idPlaceholder1: a,
      idPlaceholder2: b,
      normalizedUrl: '/idPlaceholder1/users/idPlaceholder2/progress',
      endpoint: 'progress',
      service: a,
      status: 400,
      errorCode: 'no',
    };
    // The body appears as the names of its fields, here `['step']`, without the value 2. The real
    // ids remain in `url`, while `normalizedUrl` is the same for all ids.
    expect(reports[0]).toEqual({
      message: 'Error: Zelvan API Request failed',
      tags: shared,
      extra: {
        ...shared,
        url: `/${a}/users/${b}/progress`,
        data: ['step'],
        method: 'patch',
        message: 'Not now',
      },
    });

    // A POST isn't retried after a 500, so one answer is enough. The text has one address in plain
    // form and one with an encoded `@`, and both must be removed.
    answers = [json(500, 'down for jo+1@players.test and "jo%40players.test"')];
    await missions.post(`/${a}`).catch(() => undefined);
    await untilReported(2);
    expect(reports[1].tags).toEqual({
      idPlaceholder1: a,
      normalizedUrl: '/idPlaceholder1',
      service: a,
      status: 500,
    });
    expect(reports[1].extra.message).toBe('down for [removed] and "[removed]"');
  });

  test('is reported without secrets and private texts', async () => {
    reportFailures();
    // Quotes the path in the error message, so that a secret in a path also comes back in the
    // response. A 400 isn't retried, so ten answers serve the ten requests.
    const quotePath: Answer = response =>
      json(400, {errors: [{message: `Cannot ${response.req.url?.split('?')[0]}`}]})(response);
    answers = Array.from({length: 10}, () => quotePath);
    api.setAccessToken('hidden-bearer');
    const auth = api.createEndpoint('/auth/v1');
    const users = api.createEndpoint('/users/v1');
    // Every secret contains the word `hidden`, whether it is in a body, path, query or header, so
    // one search finds any that gets through. The coupon is passed to `callWithSecrets` with a
    // space but sent as `%20`.
    const sent = [
      auth.put('api/password', {old_password: 'hidden'}),
      auth.put('api/password-resets/hidden-code', {password: 'hidden'}),
      auth.post('/oauth/token', 'grant_type=refresh_token&refresh_token=hidden'),
      users.post('/u/email/verify', {code: 'hidden', email: 'hidden', birthdate: 'hidden'}),
      users.post('/tickets', {entry: [{text: 'hidden words', newPassword: 'hidden'}]}),
      users.post('/u/device', {token: 'hidden', inviteCode: 'hidden', verify_code: 'hidden'}),
      users.delete('/u/googletoken/hidden%3Atoken'),
      users.get('/invite/hidden?from=link'),
      callWithSecrets(['hidden coupon'], () => users.post('/coupons/hidden%20coupon?pin=hidden')),
      users.get('/u', {params: {access_token: 'hidden'}, headers: {Cookie: 'hidden'}}),
    ];
    // In these errors, the quoted path after `Cannot` is cut out before the search, because it is
    // the server's own text.
    const outcomes = await Promise.allSettled(sent);
    // Errors are stored in actions and in the state, so they must not contain secrets either.
    expect(inspect(outcomes, {depth: 9}).replace(/Cannot \S+/g, '')).not.toContain('hidden');
    // Without waiting for all ten, the next check would also pass on an incomplete list.
    await untilReported(sent.length);
    // Nothing is cut out here, so the path quoted by the server must be masked in reports too.
    expect(JSON.stringify(reports)).not.toContain('hidden');
    // Shows that the reports still name the fields that were sent, and don't pass the check above
    // merely by being empty.
    expect(JSON.stringify(reports)).toContain('birthdate');
  });
});

test('a client without a base URL throws', () => {
  // The constructor checks this, so the mistake shows when the client is created and not at the
  // first request.
  expect(() => new RestClient({})).toThrow('Expected `baseUrl` to be defined, got undefined.');
});
