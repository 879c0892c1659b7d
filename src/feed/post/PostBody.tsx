/*
 * Renders the text of a post or comment, limited in both length and height until it is expanded.
 * The stored body is first truncated, then parsed into elements together with the mentioned
 * profiles, and finally wrapped in a height limit. Expanding lifts both limits at once and is also
 * passed to the parser. Link presses and the expansion are reported through `trackPostPressed`.
 */
import {useState} from 'react';
import {FormattedMessage} from 'react-intl';
import {View} from 'react-native';
import {shallowEqual} from 'react-redux';
import {useAppSelector} from '#/core/store/hooks';
import {COMMENT_MAX_LENGTH, POST_MAX_LENGTH} from '#/feed/composer/postConstants';
import {selectMentionedProfiles, selectPostBody} from '#/feed/data/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {HeightLimitedView, truncateText} from '#/ui/richtext/HeightLimitedView';
import {spaceWithoutUnits} from '#/ui/theme/tokens';
import {PrimaryText} from './elements';
import {makeBodyParser} from './makeBodyParser';
import {useOpenSocialProfile} from './useOpenSocialProfile';
import {type DisplayedPost, useTracking} from './useTracking';

const GAP_STYLE = {gap: spaceWithoutUnits.s};

/** The text of a post or comment. Long texts are truncated until the user presses "Show more". */
export function PostBody({post}: {post: DisplayedPost}) {
  const {id: postId, isComment, singlePostView} = post;
  const body = useAppSelector(state => selectPostBody(state, {postId}));
  // `shallowEqual` compares the entries, so a new collection with the same profiles doesn't
  // rerender the text.
  const mentions = useAppSelector(state => selectMentionedProfiles(state, {postId}), shallowEqual);
  const {trackPostPressed} = useTracking(post);
  const {openMention} = useOpenSocialProfile(post);
  // Lists reuse this component for other posts. Store the ID, because a boolean would also expand
  // the next post.
  const [expandedId, setExpandedId] = useState<string>();
  if (!body) return null;

  const size = isComment ? 'normal' : 'large';
  const limit = isComment ? COMMENT_MAX_LENGTH : POST_MAX_LENGTH;
  // An expanded text is `body` itself, so the check `text !== body` below fails and the button
  // disappears. After a press on post A, `expandedId` is A; when the component is reused for B,
  // the IDs differ and B starts truncated.
  const isExpanded = singlePostView || expandedId === postId;
  const text = isExpanded ? body : truncateText(body, limit);
  const parse = makeBodyParser({
    mentions,
    size,
    isExpanded,
    onMentionPress: openMention,
    onLinkPress: () => trackPostPressed('url'),
  });
  // The first argument is the parser's initial state.
  const content = parse({}, text);
  return (
    <View style={GAP_STYLE}>
      {isExpanded ? content : <HeightLimitedView style={GAP_STYLE}>{content}</HeightLimitedView>}
      {text !== body && (
        <PrimaryText
          size={size}
          accessibilityRole="button"
          onPress={() => {
            trackPostPressed('post_expand');
            setExpandedId(postId);
          }}
        >
          <FormattedMessage {...sharedMessages.showMore} />
        </PrimaryText>
      )}
    </View>
  );
}
