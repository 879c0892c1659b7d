/*
 * Renders the accept screen with a preloaded store and a fake network adapter, for a player who
 * already has a cached entry in the tournament. `openInvite` holds back the subscription response
 * until `sendResponse` is called, so tests can look at the screen before and after the entry is
 * confirmed. The table checks which main button results from the inviter, the response and the
 * state of the tournament. The second suite goes through the dialog for leaving the team, using
 * fake timers and the URLs that the adapter adds to `leaveRequests`.
 */
import {act, fireEvent, screen, waitFor} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import type {ScreenProps} from '#/navigation/routes/params';
import {championshipUpdated} from '#/tournaments/data/championship/events';
import {championshipSubscriptionUpdatedAction} from '#/tournaments/data/subscriptions/events';
import {getChampionshipSubscriptionsByUser} from '#/tournaments/data/subscriptions/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {AcceptInvite} from '../AcceptInviteScreen';

/**
 * The player `me` is a plain member and `ann` is the captain. Nicknames are the IDs in capitals,
 * so `ann` becomes `ANN`, which the cases that match by nickname rely on.
 */
const ENTRY = {
  id: 's',
  championship: {id: 'c'},
  roster: ['me', 'ann'],
  leader: 'ann',
  registration: {id: 'r'},
  team: {id: 't', members: ['me', 'ann'].map(id => ({id, nickname: id.toUpperCase()}))},
};
const CUP = {id: 'c', name: 'Night Open', status: 'join', game: 'chess'};

interface Case {
  /**
   * `null` stands for an invite without an inviter. Leaving the key out gives the default `bo`,
   * who isn't in the player's team.
   */
  inviter?: {id?: string; nickname?: string} | null;
  /** The HTTP status of the response for the player's subscription. 200 returns `ENTRY`. */
  status?: number;
  expiredAt?: string;
  cup?: object;
}

/**
 * Filled by the adapter and never emptied, so a test that expects an empty list relies on no
 * earlier test having sent a DELETE request.
 */
const leaveRequests: unknown[] = [];

/**
 * Opens an invite while the player's subscription is cached. The returned `sendResponse` sends the
 * response for the subscription.
 */
async function openInvite({
  inviter = {id: 'bo', nickname: 'BO'},
  status = 200,
  expiredAt,
  cup,
}: Case) {
  // `cup` overrides single fields. For example, `maxSkillLevel: 2` shuts the player out, because
  // the session below gives them level 3 in chess.
  const championship = {...CUP, ...cup};
  const registration = {id: 'r', competition: {id: 'c'}, players: [{id: 'me'}]};
  const invite = {id: 'i', code: 'x', entity: {id: 'c', type: 'championship'}, inviter, expiredAt};
  let sendResponse = () => {};
  // The promise runs its callback immediately, so `sendResponse` is already the real resolver when
  // the adapter is installed.
  const isReleased = new Promise<void>(resolve => {
    sendResponse = resolve;
  });
  zelvanApi.setAdapter(async config => {
    // Requests without `registration` in the URL get the championship by default. The branches
    // below replace this reply for deletions and for the player's subscription.
    const payload = config.url?.includes('registration') ? registration : championship;
    const reply = {data: {payload}, status: 200, statusText: '', headers: {}, config};
    // Each deletion is refused with status 400, so the player stays in the team and the message
    // can be looked for on the screen.
    if (config.method === 'delete') {
      leaveRequests.push(config.url);
      const data = {errors: [{message: 'The line-ups are final.'}]};
      throw Object.assign(new Error(), {config, response: {...reply, status: 400, data}});
    }
    if (!config.url?.includes('/subscription/user')) return reply;
    // Only the subscription waits here. The other requests are answered at once, which leaves the
    // unconfirmed entry as the thing being tested.
    await isReleased;
    if (status === 200) return {...reply, data: {payload: ENTRY}};
    throw Object.assign(new Error(), {config, response: {...reply, status, data: {}}});
  });
  const loaded = {status: 'loaded', lastRequested: Date.now(), result: 's'};
  // The key comes from the request itself, so the cached entry is stored under the ID that the app
  // computes for the same championship and user.
  const {requestId} = getChampionshipSubscriptionsByUser.getRequestIdAndPagination({
    championshipId: 'c',
    userId: 'me',
  });
  const props = {route: {params: {inviteCode: 'x'}}} as ScreenProps<'AcceptInvite'>;
  const {store, actions} = renderInApp(<AcceptInvite {...props} />, {
    state: {
      session: {guid: 'me', games: {chess: {skill_level: 3}}},
      invites: {entities: {i: invite}, requests: {'getInviteByCode/x': loaded}},
      championship: {
        entities: {c: championship},
      },
      championshipRegistration: {
        entities: {r: registration},
      },
      championshipSubscriptions: {
        entities: {s: ENTRY},
        requests: {[requestId]: loaded},
      },
    } as unknown as Partial<RootState>,
  });
  // Lets the effects and promises of the first render settle before a test looks at the screen.
  await act(async () => {});
  return {store, actions, sendResponse: () => act(async () => sendResponse())};
}

test.each<[string, Case, string]>([
  [
    'opens the tournament if the player is already in the inviter’s team',
    {inviter: {id: 'ann', nickname: 'BO'}},
    'inside',
  ],
  ['opens the tournament if the player created the link', {inviter: {id: 'me'}}, 'inside'],
  [
    'finds the inviter in the team by nickname if the invite has no inviter ID',
    {inviter: {nickname: 'ANN'}},
    'inside',
  ],
  [
    'asks to leave the team if a teammate only has the inviter’s nickname',
    {inviter: {id: 'bo', nickname: 'ANN'}},
    'Leave team',
  ],
  ['asks to leave the team if the invite has no inviter', {inviter: null}, 'Leave team'],
  [
    'allows accepting if the cached team no longer exists',
    {inviter: {id: 'ann'}, status: 404},
    'Accept',
  ],
  [
    'allows accepting if the player’s team can’t be loaded',
    {inviter: {id: 'ann'}, status: 500},
    'Accept',
  ],
  [
    'doesn’t ask to leave the team for an expired link',
    {expiredAt: '2020-01-01T00:00:00Z'},
    'Accept',
  ],
  [
    'doesn’t ask to leave the team after the tournament has started',
    {cup: {status: 'started'}},
    'Accept',
  ],
  [
    'shows that the player’s skill level is too high',
    {cup: {joinChecks: {maxSkillLevel: 2}}},
    'You do not meet the requirements to join',
  ],
])('%s', async (_, testCase, expectedButton) => {
  // The spy silences the expected navigation error and also serves as the sign that the screen
  // tried to navigate.
  const consoleError = jest.spyOn(console, 'error').mockImplementation();
  const {sendResponse} = await openInvite(testCase);
  // A cached team must not be shown before the response has confirmed it.
  expect(screen.getByRole('button', {name: 'Accept'})).toBeDisabled();
  // The cached entry alone must not open the tournament, even if it contains the inviter.
  expect(consoleError).not.toHaveBeenCalled();
  await sendResponse();
  if (expectedButton === 'inside') {
    // Navigating to the tournament logs an error, because this test has no route for it.
    expect(consoleError).toHaveBeenCalledWith(expect.stringContaining('REPLACE'));
    expect(screen.getByRole('button', {name: 'Accept'})).toBeDisabled();
  } else {
    await waitFor(() => expect(screen.getByRole('button', {name: expectedButton})).toBeEnabled());
  }
  // The warning panel and the “Leave team” button have to appear together or not at all.
  if (expectedButton !== 'Leave team') expect(screen.queryByText(/already in a team/)).toBeNull();
  consoleError.mockRestore();
});

describe('a player in another team', () => {
  const pass = (ms: number) => act(async () => void (await jest.advanceTimersByTimeAsync(ms)));
  // While the dialog is open, the screen's main button and the dialog's button share a name. The
  // last match is the dialog's button if it is open, and otherwise the main button, which opens
  // it.
  const pressLast = async () => {
    fireEvent.press(screen.getAllByRole('button', {name: 'Leave team'}).at(-1) as never);
    await pass(100);
  };
  // `queueMicrotask` stays real, so callbacks queued with it run without the clock being advanced.
  beforeEach(() => jest.useFakeTimers({doNotFake: ['queueMicrotask']}));
  afterEach(() => jest.useRealTimers());

  test('no longer has to leave it once the link has expired', async () => {
    const expiredAt = new Date(Date.now() + 60_000).toISOString();
    const {sendResponse, actions} = await openInvite({expiredAt});
    await sendResponse();
    await pressLast();
    // With the 100 ms from `pressLast`, the clock is now past `expiredAt`, which was set 60
    // seconds ahead.
    await pass(60_000);
    // The dialog is still open.
    await pressLast();
    expect(leaveRequests).toEqual([]);
    expect(screen.queryByRole('button', {name: 'Leave team'})).toBeNull();
    expect(screen.getByRole('button', {name: 'Accept'})).toBeEnabled();
    // The tournament's events are needed, because nobody can leave after its start.
    const subscriber = {id: expect.any(String), subscribe: true};
    expect(actions).toContainEqual(championshipUpdated({championshipId: 'c'}, subscriber));
  });

  test('withdraws it as the new captain only after a second confirmation', async () => {
    const {sendResponse, store} = await openInvite({});
    await sendResponse();
    await pressLast();
    const entity = {...ENTRY, leader: 'me'};
    // Makes the player the captain while the dialog with the warning for members is still open.
    act(() => void store.dispatch(championshipSubscriptionUpdatedAction({entity})));
    // This press closes the dialog, which was meant for members.
    await pressLast();
    // Opens the dialog again, this time with the captain's warning.
    await pressLast();
    expect(screen.getByText(/will remove all players/)).toBeOnTheScreen();
    expect(leaveRequests).toEqual([]);
    await pressLast();
    // The second confirmation sends exactly one request, and the adapter's refusal then shows up
    // as a message.
    expect(leaveRequests).toHaveLength(1);
    expect(screen.getByText('The line-ups are final.')).toBeOnTheScreen();
  });
});
