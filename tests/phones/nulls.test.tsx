/*
 * Opens screens with responses in which optional fields are null and some related accounts are
 * missing. A spy on the sandbox's router rewrites every reply body before the app receives it.
 * Each listed route must then open without faults and without showing the word "null".
 */
import {screen} from '@testing-library/react-native/pure';
import {type ApiRequest, Router} from '#sandbox/http';
import {getAllVisits} from '../visit';
import {findRouteFaults} from './app';

/** Fields that services can return as null instead of leaving them out. */
const NULLABLE_FIELDS = new Set([
  ...['prizes', 'queueConfiguration', 'coaches', 'substitutes', 'screeningsCompleted', 'socials'],
  ...['reward_metadata', 'target', 'value', 'number_of_members', 'number_of_players_joined'],
]);
/** Accounts and hubs that can be deleted. Lists of other players still contain a row for them. */
const DELETABLE_FIELDS = ['competition', 'user', 'blocked', 'profile'];

function replaceWithNulls(value: unknown): unknown {
  if (Array.isArray(value)) {
    const [row] = value;
    // Adds a copy of the first row for each deletable field it has, so `[{user: A}]` becomes
    // `[{user: A}, {user: null}]`. The original rows stay, and an empty list stays empty.
    const orphans = DELETABLE_FIELDS.filter(key => row?.[key]).map(key => ({...row, [key]: null}));
    return [...value, ...orphans].map(replaceWithNulls);
  }
  // Bytes must pass through untouched, because rebuilding them from their entries would produce a
  // plain object.
  if (typeof value !== 'object' || !value || value instanceof Uint8Array) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, value]) => [
      key,
      NULLABLE_FIELDS.has(key) ? null : replaceWithNulls(value),
    ]),
  );
}

/**
 * Keeps the real method before the spy replaces it; otherwise the mock would call itself.
 */
const {handle} = Router.prototype;
jest.spyOn(Router.prototype, 'handle').mockImplementation(async function (
  this: Router,
  call: ApiRequest,
) {
  const reply = await handle.call(this, call);
  return {...reply, body: replaceWithNulls(reply.body)};
});

const ROUTES = [
  ...['CurrentGame', 'Home', 'Championship', 'Missions', 'Hubs', 'FriendRequests'],
  'BlockedProfiles',
];

test.each(getAllVisits().filter(([route]) => ROUTES.includes(route)))(
  'opens %s if responses contain null',
  async (route, visit) => {
    expect(await findRouteFaults(route, visit)).toEqual([]);
    expect(screen.queryAllByText(/\bnull\b/)).toEqual([]);
  },
);
