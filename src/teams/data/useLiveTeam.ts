import {requireArg} from '#/core/requests/requestArgsHooks';
import * as hooks from './hooks';

/** Loads a team anew, and follows it for as long as the page that shows it is open. */
export function useLiveTeam(teamId?: string | false) {
  const args = () => ({teamId: requireArg(teamId)});
  hooks.useTeamUpdated(args);
  hooks.useTeamRolesUpdated(args);
  hooks.useTeamMemberQuit(args);
  hooks.useTeamMemberKicked(args);
  hooks.useTeamMemberRejected(args);
  hooks.useTeamMemberAccepted(args);
  hooks.useTeamMemberInvited(args);
  hooks.useTeamDisbanded(args);
  // An answer that is on its way may lack what was pushed before the page listened.
  return hooks.useGetTeamV2(args, {forceNew: true});
}
