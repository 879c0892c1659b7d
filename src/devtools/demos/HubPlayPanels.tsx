import {ScrollView} from 'react-native';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {need} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetHubMembershipsWithLoadMore} from '#/hubs/data/memberships/hooks';
import {HubPlayPanel} from '#/hubs/play/HubPlayPanel';
import {EntityButton} from '#/ui/entity/EntityButtons';
import {EDGE} from '#/ui/loaded/edges';
import Text from '#/ui/text/Text';

export default function HubPlayPanels() {
  const userId = useAppSelector(selectCurrentUserId);
  const {data} = useGetHubMembershipsWithLoadMore(() => ({userId: need(userId)}));
  const hubs = data?.flatMap(({competition}) => competition ?? []) ?? [];
  return (
    <ScrollView contentContainerStyle={{gap: EDGE, padding: EDGE}}>
      <Text>The cards of the hubs of whoever is signed in.</Text>
      {hubs.map(({guid}) => (
        <HubPlayPanel
          key={guid}
          hubId={guid}
          showQueueCount
          button={<EntityButton title="Play" />}
        />
      ))}
    </ScrollView>
  );
}
