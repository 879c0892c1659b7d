import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {AsyncList} from '#/ui/async/AsyncList';
import {useGetRecommendedFollowships} from '#/users/data/recommendations/hooks';
import {FollowSuggestionAction} from './FollowSuggestions';

export function WhoToFollowScreen() {
  const suggestions = useGetRecommendedFollowships({});
  return (
    <AsyncList
      // Load only one page. The server removes followed players from its list, so the next page
      // would skip some suggestions.
      request={{...suggestions, hasMoreResults: false}}
      data={suggestions.data}
      keyExtractor={({id}) => id}
      renderItem={({item}) => <FollowSuggestionAction key={item.id} {...item} />}
      empty={{title: useIntl().formatMessage(sharedMessages.noResultsFound)}}
    />
  );
}
