/*
 * Lays out the play tab of a hub: the queue panel and, if the hub has one, its description. The
 * queues are requested here with the same arguments that the panel and the event subscriptions
 * use, so they all work on the same list.
 */
import {FormattedMessage} from 'react-intl';
import {View} from 'react-native';
import {useAppSelector} from '#/core/store/hooks';
import {selectHubDescription} from '#/hubs/data/hub/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useGetQueuesByEntity} from '#/matchmaking/data/queues/hooks';
import {AsyncContent} from '#/ui/async/AsyncContent';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {makeDescriptionParser} from '#/ui/richtext/descriptions';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';
import {getHubQueuesArgs} from '../useActiveQueue';
import {HubQueueUpdates} from './HubQueueUpdates';
import {QueuePanel} from './QueuePanel';

const Column = styled.View`
  gap: ${space.s};
  padding: ${space.l} ${SCREEN_PADDING}px;
`;
const PanelPlaceholder = styled.View`
  height: ${sizing(48)}px;
  border-radius: ${sizing(1)}px;
  background-color: ${theme.base};
`;
const Title = styled(Heading)`
  margin-top: ${space.m};
`;

/**
 * Created once for the module, so that renders share one parser.
 */
const parseDescription = makeDescriptionParser({});

/**
 * The "Play" tab. It shows a placeholder until the queues are loaded, because the queue panel would
 * show a closed queue otherwise.
 */
export function Play({hubId}: {hubId: string}) {
  const queues = useGetQueuesByEntity(getHubQueuesArgs(hubId));
  const description = useAppSelector(state => selectHubDescription(state, {hubId}));
  // Used for both loaded and empty results. If a hub has no queues, the panel still appears and
  // reports a closed queue.
  const panel = <QueuePanel hubId={hubId} />;
  // The event subscriptions sit outside the async content, so they stay mounted while the
  // placeholder is shown.
  return (
    <Column>
      <HubQueueUpdates hubId={hubId} />
      <AsyncContent
        request={queues}
        data={queues.data}
        empty={panel}
        placeholder={<PanelPlaceholder />}
      >
        {() => panel}
      </AsyncContent>
      {description ? (
        <>
          <Title size={6}>
            <FormattedMessage {...sharedMessages.description} />
          </Title>
          <View>{parseDescription({}, description)}</View>
        </>
      ) : null}
    </Column>
  );
}
