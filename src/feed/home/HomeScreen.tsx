/*
 * Puts the live streams above the posts of the home feed.
 */
import {useIntl} from 'react-intl';
import {useGetStreams} from '#/feed/data/streams';
import {sharedMessages} from '#/l10n/sharedMessages';
import {Feed} from './Feed';
import {HomeFeedStreams} from './HomeFeedStreams';

const STREAMS_QUERY = {algorithm: 'feed', width: 568, height: 320};

export function HomeScreen() {
  const {formatMessage} = useIntl();
  const {data, isLoading, revalidate} = useGetStreams(STREAMS_QUERY, {pagination: {pageSize: 20}});
  // The header shows its own placeholder, so its request is passed as not loading. `revalidate` is
  // still needed for pull to refresh.
  return (
    <Feed
      testID="HomeFeed"
      headerRequest={{isLoading: false, revalidate}}
      empty={{title: formatMessage(sharedMessages.noContent)}}
      ListHeaderComponent={<HomeFeedStreams streams={data} isLoading={isLoading} />}
    />
  );
}
