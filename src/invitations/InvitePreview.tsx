import {InviteMetadata} from './championship/InviteMetadata';
import {useChampionshipInvite} from './championship/useChampionshipInvite';
import {HubInviteContent} from './hub/HubInviteContent';
import {useHubInvite} from './hub/useAcceptHubInvite';

/** Shows the invite to users who haven't signed in yet. */
export function InvitePreview({code}: {code: string}) {
  const championship = useChampionshipInvite(code);
  const {invite, hub} = useHubInvite(code);
  if (championship.championshipName) return <InviteMetadata {...championship} />;
  return invite?.entity?.type === 'hub' ? <HubInviteContent hub={hub} invite={invite} /> : null;
}
