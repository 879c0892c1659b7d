/*
 * Shows a button that opens a sheet of options for a post or comment, and leads from there to a
 * reason sheet for reports or to the stats. The button owns the ID of the post whose options are
 * open; the sheets end by calling `onClose`, which clears it and unmounts them. Within the sheets,
 * a choice is first noted in a ref and takes effect only once the option sheet has hidden.
 */
import {useRef, useState} from 'react';
import {useIntl} from 'react-intl';
import {shallowEqual} from 'react-redux';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {reportPost} from '#/feed/data/socialActions';
import {REPORT_CODES_MAP} from '#/feed/data/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {appIcons} from '#/ui/media/appIcons';
import {type Choice, ChoiceSheet} from '#/ui/sheets/ChoiceSheet';
import {type OptionName, selectPostOptions} from './getPostOptions';
import {PostStatsModal} from './PostStatsModal';
import {type FollowUpSheet, usePostOptionChoices} from './usePostOptionChoices';
import type {DisplayedPost} from './useTracking';

const REPORT_REASONS = [
  [REPORT_CODES_MAP.notInterested, sharedMessages.reportPostNotInterested],
  [REPORT_CODES_MAP.spam, sharedMessages.reportPostSuspicious],
  [REPORT_CODES_MAP.abusive, sharedMessages.reportPostAbusive],
] as const;

/** The "More" button of a post or comment. Its sheets are mounted only while they are open. */
export function PostOptionsButton({post}: {post: DisplayedPost}) {
  const {formatMessage} = useIntl();
  const options = useAppSelector(state => selectPostOptions(state, post), shallowEqual);
  // Lists reuse this component for other posts. Store the ID, because a boolean would also open the
  // options of the next post.
  const [openId, setOpenId] = useState<string>();
  // Setting state during render makes React render again at once. The comparison in the JSX
  // already hides the sheets for another post, but without this reset they would reopen on return:
  // opened for A, reused for B, then for A again.
  if (openId !== undefined && openId !== post.id) setOpenId(undefined);
  if (!options.length) return null;
  return (
    <>
      <Button
        color="alternative"
        icon={appIcons.icon_more}
        accessibilityLabel={formatMessage(sharedMessages.more)}
        testID={post.isComment ? 'commentOptions' : 'postOptions'}
        onPress={() => setOpenId(post.id)}
      />
      {openId === post.id && (
        <OptionSheets post={post} options={options} onClose={() => setOpenId(undefined)} />
      )}
    </>
  );
}

type Props = {post: DisplayedPost; options: OptionName[]; onClose: () => void};

/**
 * Shows the options. If the chosen option has a sheet of its own, that sheet opens after this one
 * has closed, because two sheets can't be open at once.
 */
function OptionSheets({post, options, onClose}: Props) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const [openFollowUp, setOpenFollowUp] = useState<FollowUpSheet>();
  // A ref is enough, because the value is read only when the sheet has hidden and noting it needs
  // no rerender. It stays undefined if the user dismisses the sheet or picks an option without a
  // follow-up, and then hiding closes everything.
  const nextFollowUp = useRef<FollowUpSheet>(undefined);
  const choices = usePostOptionChoices(post, followUp => {
    nextFollowUp.current = followUp;
  });

  if (openFollowUp === 'stats') return <PostStatsModal postId={post.id} close={onClose} />;
  if (openFollowUp === 'report') {
    // A comment's report also carries the ID of its post, which for comments is found in `feedId`.
    const entity = post.isComment
      ? ({entityId: post.id, entityType: 'comment', postId: post.feedId} as const)
      : ({entityId: post.id, entityType: 'post'} as const);
    // The `key` is essential. Both sheets are the same component in the same place, so without it
    // React would keep the state of the option sheet, whose `isVisible` is already false, and the
    // report sheet would stay hidden.
    return (
      <InitiallyOpenSheet
        key={openFollowUp}
        title={formatMessage(sharedMessages.selectTheMostFittingReasonForTheReport)}
        choices={REPORT_REASONS.map(([reason, message]) => ({
          key: reason,
          text: formatMessage(message),
          onPress: () => dispatch(reportPost.request({...entity, reason})),
        }))}
        onModalHide={onClose}
      />
    );
  }
  return (
    <InitiallyOpenSheet
      choices={options.map(key => ({key, ...choices[key]}))}
      onModalHide={() => (nextFollowUp.current ? setOpenFollowUp(nextFollowUp.current) : onClose())}
    />
  );
}

/**
 * Closing takes two steps: `onClose` only hides the sheet, and `onModalHide` then tells the parent
 * to move on. Unmounting it directly would skip that second step.
 */
function InitiallyOpenSheet(sheet: {title?: string; choices: Choice[]; onModalHide: () => void}) {
  const [isVisible, setIsVisible] = useState(true);
  return <ChoiceSheet {...sheet} isVisible={isVisible} onClose={() => setIsVisible(false)} />;
}
