/*
 * Shows the stats of one post in a full-screen modal. Opening it mounts the component, which sends
 * one request; the reducer holds the result, the loading flag and the error, and `AsyncContent`
 * receives all three. The same fetch function serves as `revalidate`, so a reload takes the same
 * path as the first load. Each entry of the response becomes a group with a total and, if present,
 * one row for each target.
 */
import {useEffect, useEffectEvent} from 'react';
import {useIntl} from 'react-intl';
import {ScrollView} from 'react-native';
import {useFetchingReducer} from '#/core/hooks/useFetchingReducer';
import {getOwn} from '#/core/records';
import {getPostStats} from '#/feed/data/api';
import type {PostStats} from '#/feed/data/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {Modal} from '#/platform/Modal';
import {AsyncContent} from '#/ui/async/AsyncContent';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import TopBar from '#/ui/header/TopBar';
import {appIcons} from '#/ui/media/appIcons';
import {useDismissibleOverlay} from '#/ui/overlays';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import {SecondaryText} from '#/ui/text/SecondaryText';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space, theme} from '#/ui/theme/tokens';

/**
 * The keys are group names as they occur in the response. A group without an entry here is still
 * shown, under its raw name.
 */
const GROUP_LABELS = {
  view: sharedMessages.views,
  click: sharedMessages.clicks,
  engagement: sharedMessages.engagements,
};

const Page = styled(OptimizedSafeAreaView)`
  flex: 1;
  background-color: ${theme.body};
`;
const Group = styled.View`
  gap: ${space.mc};
  padding: ${SCREEN_PADDING}px;
  border-top-width: 1px;
  border-top-color: ${theme.alt1};
`;
const Row = styled.View`
  flex-direction: row;
  justify-content: space-between;
  gap: ${space.m};
`;

/** Shows how often a post was viewed and pressed. The numbers are reloaded whenever this opens. */
export function PostStatsModal({postId, close}: {postId: string; close: () => void}) {
  const {formatMessage, formatNumber} = useIntl();
  const [{data, isLoading, hasError}, startFetching, setSuccess, setFailure] =
    useFetchingReducer<PostStats | null>(null);
  // `null` is the state before the first response, so a response without data is stored as `{}` to
  // mean loaded but empty; it yields no groups. `setFailure` is the second argument of `then`, so
  // it handles a failed request but not an error thrown by the success handler.
  const fetchStats = () => {
    startFetching();
    getPostStats(postId).then(response => setSuccess(response.data || {}), setFailure);
  };
  // `fetchStats` is a new function on each render. As an effect event it can stay out of the
  // dependencies, so the effect runs on mount and not after each state change, which would start
  // requests in a loop.
  const fetchOnMount = useEffectEvent(fetchStats);
  useEffect(() => fetchOnMount(), []);

  useDismissibleOverlay(true, close);

  // Turns one entry of the response into a section. For example, `['view', {count: 5}]` gives the
  // translated label and 5 with no rows below, while a group without `count` shows 0 and an empty
  // group is skipped. Target names serve as keys, so they need to be unique within their group.
  const renderGroup = ([name, group]: [string, PostStats[string]]) => {
    const label = getOwn(GROUP_LABELS, name);
    if (!group) return null;
    return (
      <Group key={name}>
        <Row>
          <Text weight="bold" style={{textTransform: 'uppercase'}}>
            {label ? formatMessage(label) : name}
          </Text>
          <Text weight="bold">{formatNumber(group.count ?? 0)}</Text>
        </Row>
        {group.targets?.map(target => (
          <Row key={target.name}>
            <SecondaryText>{target.name}</SecondaryText>
            <SecondaryText>{formatNumber(target.count)}</SecondaryText>
          </Row>
        ))}
      </Group>
    );
  };
  const title = formatMessage(sharedMessages.postStats);
  return (
    <Modal accessibilityLabel={title} animationType="slide" onRequestClose={close}>
      <Page disableBottomSafeArea>
        <TopBar
          middleSlot={<Heading size={6}>{title}</Heading>}
          rightSlot={
            <Button
              color="alternative"
              icon={appIcons.icon_close}
              accessibilityLabel={formatMessage(sharedMessages.close)}
              onPress={close}
            />
          }
        />
        <ScrollView>
          <AsyncContent
            request={{isLoading, error: hasError, revalidate: fetchStats}}
            data={data}
            placeholder={<PlaceholderRows count={3} pictureSize={0} />}
          >
            {stats => Object.entries(stats).map(renderGroup)}
          </AsyncContent>
        </ScrollView>
      </Page>
    </Modal>
  );
}
