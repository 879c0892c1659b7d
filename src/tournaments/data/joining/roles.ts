/*
 * Works out permissions, labels and selections for roles without keeping any state. Permissions
 * become a map of booleans. A list of roles can be turned into a map with an enabled flag for each
 * role, and that map back into the keys of the enabled ones.
 */
import {IntlProviderService} from '#/l10n/intlProviderService';
import {isSharedMessagesKey, type Message, sharedMessages} from '#/l10n/sharedMessages';

export const canBeRemoved = (roles: readonly string[]) => !roles.includes('owner');

/** Returns the subscription that expires last among those with the given IDs. */
export const findLatestSubscription = <S extends {guid: string; expiredAt: string}>(
  subscriptions: readonly S[] = [],
  ids: readonly string[] = [],
): S | undefined =>
  subscriptions
    .filter(({guid}) => ids.includes(guid))
    .sort((a, b) => Date.parse(b.expiredAt) - Date.parse(a.expiredAt))[0];

/**
 * Returns an object that says for each permission whether the role has it. Roles in `fullRoles`
 * have all permissions.
 */
export function getPermissionsMap(
  permissions: Record<string, string>,
  role?: string,
  grantedPermissions?: readonly string[],
  fullRoles: readonly string[] = [],
): Record<string, boolean> {
  const hasAll = Boolean(role && fullRoles.includes(role));
  // Without a granted list the map is empty, so a lookup gives undefined. An empty granted list
  // gives false for each permission instead.
  if (!hasAll && !grantedPermissions) return {};
  // The granted list is compared with the keys, but the result is keyed by the values: {A: 'a'}
  // with ['A'] gives {a: true}.
  return Object.fromEntries(
    Object.entries(permissions).map(([key, value]) => [
      value,
      hasAll || Boolean(grantedPermissions?.includes(key)),
    ]),
  );
}

export function getRoleLabel(
  roles: Record<string, {intlTag?: string} | undefined>,
  role: string,
  fallback?: string,
) {
  const tag = roles[role]?.intlTag;
  if (!isSharedMessagesKey(tag)) return fallback;
  const {id, defaultMessage}: Message = sharedMessages[tag];
  return IntlProviderService.getIntl().formatMessage({id, defaultMessage});
}

type RolesMap<Role> = Record<string, {isEnabled: boolean; role: Role}>;

/**
 * If two roles share a key, the later one replaces the earlier.
 */
export const rolesArrayToMap = <Role extends object>(
  roles: readonly Role[],
  enabled: readonly string[] = [],
  key = 'guid' as keyof Role,
): RolesMap<Role> =>
  Object.fromEntries(
    roles.map(role => [role[key], {isEnabled: enabled.includes(String(role[key])), role}]),
  );

/**
 * Reads the key from the role itself, so a number stays a number although the map's own keys are
 * strings.
 */
export const rolesMapToArray = <Role extends object>(
  map: RolesMap<Role>,
  key = 'guid' as keyof Role,
) =>
  Object.values(map)
    .filter(({isEnabled}) => isEnabled)
    .map(({role}) => role[key]);
