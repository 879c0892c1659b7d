/*
 * Renders the text of a post or comment from the store and cuts a long one until the reader
 * expands it. The selectors supply the body and the mentioned profiles, and the parser built from
 * them turns the text into elements. Presses on links and on the button at the end are reported
 * through `trackPostPressed`. The button also stores the post's ID, and that ID decides on the
 * next render whether the text is cut.
 */
import {useState} from 'react';
import {FormattedMessage} from 'react-intl';
import {shallowEqual} from 'react-redux';
import {useAppSelector} from '#/core/store/hooks';
import {COMMENT_MAX_LENGTH, POST_MAX_LENGTH} from '#/feed/composer/postConstants';
import {selectMentionedProfiles, selectPostBody} from '#/feed/data/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {truncateBody} from '#/ui/richtext/textRules';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {makeBodyParser} from './bodyParser';
import {PrimaryText} from './elements';
import {type Shown, useTracking} from './tracking';
import {useOpenSocialProfile} from './useOpenSocialProfile';

const Paragraphs = styled.View`
  gap: ${space.s};
`;

/** The text of a post or a comment; of a long one the beginning, until more is asked for. */
export function Body({shown}: {shown: Shown}) {
  const {id: postId, isComment, singlePostView} = shown;
  const body = useAppSelector(state => selectPostBody(state, {postId}));
  const mentions = useAppSelector(state => selectMentionedProfiles(state, {postId}), shallowEqual);
  const {trackPostPressed} = useTracking(shown);
  const {openMention} = useOpenSocialProfile(shown);
  // A list hands this view on to other posts.
  const [expandedId, setExpandedId] = useState<string>();
  if (!body) return null;

  const size = isComment ? 'normal' : 'large';
  const limit = isComment ? COMMENT_MAX_LENGTH : POST_MAX_LENGTH;
  // The comparison is strict: with a limit of n, a body of n characters stays whole and one of n +
  // 1 is cut. Both `singlePostView` and a matching `expandedId` lift the limit.
  const isCut = !singlePostView && body.length > limit && expandedId !== postId;
  const parse = makeBodyParser({
    mentions,
    size,
    onMentionPress: openMention,
    onLinkPress: () => trackPostPressed('url'),
  });
  return (
    <Paragraphs>
      {parse({}, isCut ? truncateBody(body, limit) : body)}
      {isCut && (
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
    </Paragraphs>
  );
}
