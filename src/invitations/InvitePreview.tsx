/*
 * Looks up the same code as a championship invite and as a hub invite, and shows the championship
 * first, then the hub, or nothing if neither has been found.
 */
import {InviteMetadata} from './championship/InviteMetadata';
import {useChampionshipInvite} from './championship/useChampionshipInvite';
import {HubInviteContent} from './hub/HubInviteContent';
import {useHubInvite} from './hub/useAcceptHubInvite';

/** Shows an invite before the user has signed in. */
export function InvitePreview({code}: {code: string}) {
  const championship = useChampionshipInvite(code);
  const {invite, hub} = useHubInvite(code);
  if (championship.championshipName) return <InviteMetadata {...championship} />;
  return invite?.entity?.type === 'hub' ? <HubInviteContent hub={hub} invite={invite} /> : null;
}
