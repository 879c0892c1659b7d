/*
 * Renders one row of a hub list: avatar, name and number of players who joined, plus the size of
 * the hub's active queue if there is one. The queue is looked up by the hub's guid, separately
 * from the hub object that the parent passes in. Pressing the row opens the hub's screen.
 */
import {useNavigation} from '@react-navigation/native';
import {defineMessage, useIntl} from 'react-intl';
import type {Hub} from '#/hubs/data/hub/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {Avatar} from '#/ui/avatar/Avatar';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import ListContent from '#/ui/surfaces/ListContent';
import TextBlock, {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {useActiveQueue} from '../useActiveQueue';

/**
 * Larger counts are cut to this number with a plus sign: 999 is still shown as "999", but 1000
 * becomes "999+".
 */
const MAX_SHOWN_COUNT = 999;

const moreThanMessage = defineMessage<{number: number}>({
  id: 'app.playList.queue',
  defaultMessage: '{number}+',
});

const QueueCount = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
`;

export function HubMembershipItem({hub}: {hub: Hub}) {
  const {formatMessage, formatNumber} = useIntl();
  const navigation = useNavigation();
  const queue = useActiveQueue(hub.guid);
  // A queue without a count shows 0. Without a queue this value goes unused, because the right
  // slot stays empty.
  const count = queue?.noOfPlayers ?? 0;
  return (
    <ListContent
      style={{marginBottom: sizing(2)}}
      leftSlot={<Avatar src={hub.avatar} size={sizing(12)} />}
      middleSlot={
        <TextBlock
          title={hub.name}
          subtitle={formatMessage(sharedMessages.numPlayers, {
            numberPlayers: hub.currentPlayersJoined ?? 0,
          })}
        />
      }
      rightSlot={
        queue && (
          <QueueCount>
            <Subtitle numberOfLines={1}>
              {count > MAX_SHOWN_COUNT
                ? formatMessage(moreThanMessage, {number: MAX_SHOWN_COUNT})
                : formatNumber(count)}
            </Subtitle>
            <Icon source={appIcons.icon_queue_number} size={sizing(5)} />
          </QueueCount>
        )
      }
      onPress={() => navigation.navigate('Hub', {id: hub.guid, title: hub.name})}
    />
  );
}
