import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import * as hooks from './hooks';

/** Refetches a team, and subscribes to its events while the component is mounted. */
export function useLiveTeam(teamId?: string | false) {
  const args = () => ({teamId: skipIfMissing(teamId)});
  hooks.useTeamUpdated(args);
  hooks.useTeamRolesUpdated(args);
  hooks.useTeamMemberQuit(args);
  hooks.useTeamMemberKicked(args);
  hooks.useTeamMemberRejected(args);
  hooks.useTeamMemberAccepted(args);
  hooks.useTeamMemberInvited(args);
  hooks.useTeamDisbanded(args);
  // Don't reuse a request that is already in flight, because its response can be older than events
  // that arrived before this page subscribed to them.
  return hooks.useGetTeamV2(args, {forceNew: true});
}
