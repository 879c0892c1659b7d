import type {TeamRecord} from '#/teams/data/types';
import {getMacroStatus} from '#/tournaments/data/championship/macroStatus';
import type {Championship} from '#/tournaments/data/championship/types';
import type {Registration} from '#/tournaments/data/registration/types';
import {ROLE_LISTS} from '#/tournaments/data/subscriptions/lineUp';
import type {LineUp, Subscription} from '#/tournaments/data/subscriptions/types';
import type {UserSummaryV2} from '#/users/data/summaries/types';
import {isInPlay} from './status';

export interface TeamBannerMember {
  id: string;
  nickname?: string;
  /** The URL of the avatar. */
  source?: string;
  skillLevel?: number;
  isLeader?: boolean;
  ready?: boolean;
}

export interface MemberSources {
  championship?: Championship;
  subscription: Subscription;
  registration?: Registration;
  team?: TeamRecord;
  summaries?: UserSummaryV2[];
}

export const getLineUpPlayerIds = (lineUp?: LineUp): string[] =>
  ROLE_LISTS.flatMap(list => lineUp?.[list] ?? []);

/**
 * Creates the list of players for the team panel and its sheets, captain first. Combines several
 * sources, so that a new player appears as soon as one of them contains their name. Returns
 * undefined while the roles of the players are unknown.
 */
export function createTeamBannerMembers(
  ids: string[],
  {championship, subscription, registration, team, summaries}: MemberSources,
): TeamBannerMember[] | undefined {
  // Wait for the registration, which says who is the captain and who is ready. After the
  // tournament, it isn't needed.
  const isOver = getMacroStatus(championship?.status) === 'finished';
  if (!isOver && !registration) return undefined;
  const activePlayerIds = isInPlay(subscription.status, championship?.status)
    ? getLineUpPlayerIds(subscription)
    : [];
  const members = ids.flatMap((id): TeamBannerMember[] => {
    const summary = summaries?.find(user => user.id === id);
    const subscriptionMember = subscription.team?.members?.find(user => user.id === id);
    const teamMember = team?.members?.find(user => user.guid === id);
    const registeredPlayer = registration?.players?.find(user => user.id === id);
    if (!summary && !subscriptionMember && !teamMember) return [];
    return [
      {
        id,
        nickname: summary?.nickname ?? subscriptionMember?.nickname ?? teamMember?.nickname,
        source: summary?.avatar ?? subscriptionMember?.avatarUrl ?? teamMember?.avatar,
        skillLevel:
          summary?.games?.find(({game}) => game === championship?.game)?.skill_level ??
          subscriptionMember?.skillLevel,
        isLeader: isOver
          ? id === (team?.leader ?? subscription.leader)
          : registeredPlayer?.roles?.includes('OWNER'),
        ready:
          isOver || activePlayerIds.includes(id) || registeredPlayer?.status === 'PLAYER_READY',
      },
    ];
  });
  return [
    ...members.filter(({isLeader}) => isLeader),
    ...members.filter(({isLeader}) => !isLeader),
  ];
}

export const filterMembersById = (members: TeamBannerMember[] | undefined, ids?: string[] | null) =>
  members?.filter(({id}) => ids?.includes(id));

export const hasSameIds = (a: string[], b: string[]): boolean =>
  a.length === b.length && a.every(id => b.includes(id));

export const isSameLineUp = (a?: LineUp, b?: LineUp): boolean =>
  a?.leader === b?.leader && ROLE_LISTS.every(list => hasSameIds(a?.[list] ?? [], b?.[list] ?? []));

/**
 * Adds empty lists for missing roles. If a request omitted the list of a role, the server would
 * keep the old list.
 */
export const fillMissingRoles = ({leader, roster, coaches, substitutes}: LineUp) => ({
  leader,
  roster: roster ?? [],
  coaches: coaches ?? [],
  substitutes: substitutes ?? [],
});

/**
 * Removes players who have left the team. The server keeps them in the line-up, but rejects changes
 * that include them. Without `memberIds`, nobody is removed.
 */
export const removeDepartedMembers = <L extends LineUp>(
  lineUp: L,
  memberIds?: string[] | null,
): L => {
  if (!memberIds) return lineUp;
  const remainingRoles = ROLE_LISTS.flatMap(list => {
    const ids = lineUp[list];
    return ids ? [[list, ids.filter(id => memberIds.includes(id))]] : [];
  });
  return {...lineUp, ...Object.fromEntries(remainingRoles)};
};

/** Gives a role to exactly these users and removes them from their other roles. */
export function assignRole(lineUp: LineUp, role: (typeof ROLE_LISTS)[number], ids: string[]) {
  const {leader, roster, coaches, substitutes} = fillMissingRoles(lineUp);
  const excludeIds = (list: string[]) => list.filter(id => !ids.includes(id));
  return {
    leader,
    roster: excludeIds(roster),
    coaches: excludeIds(coaches),
    substitutes: excludeIds(substitutes),
    [role]: ids,
  };
}

/**
 * Returns the line-up to save after the player has confirmed a new captain in a dialog. While the
 * dialog was open, the new captain might have left the team, or the player's other changes might
 * have been discarded. Returns undefined in these cases.
 */
export function applyCaptainChange(
  requestedLineUp: LineUp,
  previousLineUp: LineUp,
  currentLineUp: LineUp,
) {
  const {leader} = requestedLineUp;
  if (!leader || !getLineUpPlayerIds(currentLineUp).includes(leader)) return undefined;
  // If the current line-up already has the new captain, it still contains the player's unsaved
  // changes. Otherwise, accept the new captain only if the player changed nothing else.
  const hasRequestedChanges = currentLineUp.leader === leader;
  const isOnlyCaptainChanging = isSameLineUp(requestedLineUp, {...previousLineUp, leader});
  if (!hasRequestedChanges && !isOnlyCaptainChanging) return undefined;
  return fillMissingRoles({...currentLineUp, leader});
}
