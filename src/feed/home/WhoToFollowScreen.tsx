import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {AsyncList} from '#/ui/async/AsyncList';
import {useGetRecommendedFollowships} from '#/users/data/recommendations/hooks';
import {FollowSuggestionAction} from './FollowSuggestions';

export function WhoToFollowScreen() {
  const suggestions = useGetRecommendedFollowships({});
  return (
    <AsyncList
      // Whoever is followed leaves the service's list, so a later page would skip others.
      loading={{...suggestions, hasMoreResults: false}}
      data={suggestions.data}
      keyExtractor={({id}) => id}
      renderItem={({item}) => <FollowSuggestionAction key={item.id} {...item} />}
      empty={{title: useIntl().formatMessage(sharedMessages.noResultsFound)}}
    />
  );
}
