/*
 * Shows recommended profiles with a follow button, as a short section for the feed and as a row
 * that the full list reuses. The recommendations hook supplies the profiles, and the section
 * passes each one whole to its row. The row picks a single reason to show and gets its follow
 * state from a separate hook by profile ID.
 */
import {useNavigation} from '@react-navigation/native';
import {type IntlShape, useIntl} from 'react-intl';
import {View} from 'react-native';
import {PostDivider} from '#/feed/post/Post';
import {sharedMessages} from '#/l10n/sharedMessages';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {ROW_INSET} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import {VerifiedName} from '#/ui/display/VerifiedName';
import ListContent from '#/ui/surfaces/ListContent';
import {SecondaryText} from '#/ui/text/SecondaryText';
import {useFollowToggle} from '#/users/data/followship/hooks';
import {useGetRecommendedFollowships} from '#/users/data/recommendations/hooks';
import type {RecommendedFollowship} from '#/users/data/recommendations/types';

/**
 * With exactly 3 suggestions there is no "see more" button. With 4, three rows and the button are
 * shown.
 */
const MAX_SUGGESTIONS_IN_FEED = 3;

function getSuggestionReason(suggestion: RecommendedFollowship, {formatMessage}: IntlShape) {
  const {
    poster,
    sarpoPlayer,
    mutualFriendsCount: mutualCount,
    followersCount: followerCount,
  } = suggestion;
  // The order of these checks is the priority, because the first match wins. A suggestion with
  // `poster` set and 5 mutual followers shows the text for recent posts.
  if (poster) return formatMessage(sharedMessages.postedRecently);
  if (sarpoPlayer) return formatMessage(sharedMessages.sarpoPlayer);
  // A count of 0 is falsy and falls through, so 0 mutual followers and 12 followers give the
  // follower text with 12. If that count is also 0 or missing, the result is undefined and the row
  // leaves out its second line.
  if (mutualCount) return formatMessage(sharedMessages.xMutualFollowers, {amount: mutualCount});
  return followerCount
    ? formatMessage(sharedMessages.xFollowers, {amount: followerCount})
    : undefined;
}

/**
 * The props are the suggestion itself, so callers must spread the whole object. Otherwise the
 * reason can't be worked out.
 */
export function FollowSuggestionAction(suggestion: RecommendedFollowship) {
  const {id, type, nickname, name, avatar, verified} = suggestion;
  const intl = useIntl();
  const navigation = useNavigation();
  const {isFollowing, isLoading, toggle} = useFollowToggle(id);
  // Any other type is treated as an organizer: the row shows `name` instead of `nickname` and
  // opens the organizer screen.
  const isUser = type === 'user';
  const reason = getSuggestionReason(suggestion, intl);
  return (
    <ListContent
      leftSlot={<Avatar src={avatar} />}
      middleSlot={
        <>
          <VerifiedName name={isUser ? nickname : name} verified={verified} />
          {reason ? <SecondaryText numberOfLines={2}>{reason}</SecondaryText> : null}
        </>
      }
      rightControl={
        <Button variant={isFollowing ? 'filled' : 'outline'} isLoading={isLoading} onPress={toggle}>
          {intl.formatMessage(isFollowing ? sharedMessages.following : sharedMessages.follow)}
        </Button>
      }
      onPress={() => navigation.navigate(isUser ? 'User' : 'Organizer', {id})}
    />
  );
}

/** Suggests a few profiles to follow. This section is between the posts of the home feed. */
export function FeedFollowSuggestions() {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const suggestions = useGetRecommendedFollowships({}).data ?? [];
  // This return must stay below the hooks, which have to run in every render. It also drops the
  // divider, so nothing is visible until there are suggestions.
  if (!suggestions.length) return null;
  return (
    <>
      <SectionHeading>{formatMessage(sharedMessages.whoToFollow)}</SectionHeading>
      <View style={{paddingHorizontal: ROW_INSET, paddingBottom: ROW_INSET}}>
        {suggestions.slice(0, MAX_SUGGESTIONS_IN_FEED).map(suggestion => (
          <FollowSuggestionAction key={suggestion.id} {...suggestion} />
        ))}
        {suggestions.length > MAX_SUGGESTIONS_IN_FEED && (
          <Button onPress={() => navigation.navigate('WhoToFollow')}>
            {formatMessage(sharedMessages.seeMore)}
          </Button>
        )}
      </View>
      <PostDivider />
    </>
  );
}
