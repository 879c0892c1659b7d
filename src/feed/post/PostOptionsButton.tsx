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
import {type OptionName, selectOptions} from './chooseOptions';
import {PostStatsModal} from './PostStatsModal';
import type {DisplayedPost} from './tracking';
import {type FollowUp, useOptionChoices} from './useOptionChoices';

const REASONS = [
  [REPORT_CODES_MAP.notInterested, sharedMessages.reportPostNotInterested],
  [REPORT_CODES_MAP.spam, sharedMessages.reportPostSuspicious],
  [REPORT_CODES_MAP.abusive, sharedMessages.reportPostAbusive],
] as const;

/** The button at the end of a post's or a comment's head. Its sheets exist only while they show. */
export function PostOptionsButton({shown}: {shown: DisplayedPost}) {
  const {formatMessage} = useIntl();
  const options = useAppSelector(state => selectOptions(state, shown), shallowEqual);
  // A list hands this view on to other posts.
  const [openId, setOpenId] = useState<string>();
  if (openId !== undefined && openId !== shown.id) setOpenId(undefined);
  if (!options.length) return null;
  return (
    <>
      <Button
        color="alternative"
        icon={appIcons.icon_more}
        accessibilityLabel={formatMessage(sharedMessages.more)}
        testID={shown.isComment ? 'commentOptions' : 'postOptions'}
        onPress={() => setOpenId(shown.id)}
      />
      {openId === shown.id && (
        <Sheets shown={shown} options={options} onDone={() => setOpenId(undefined)} />
      )}
    </>
  );
}

type Props = {shown: DisplayedPost; options: OptionName[]; onDone: () => void};

/** One after the other: what follows the options opens when they have gone. */
function Sheets({shown, options, onDone}: Props) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const [stage, setStage] = useState<FollowUp>();
  const next = useRef<FollowUp>(undefined);
  const choices = useOptionChoices(shown, followUp => {
    next.current = followUp;
  });

  if (stage === 'stats') return <PostStatsModal postId={shown.id} close={onDone} />;
  if (stage === 'report') {
    const entity = shown.isComment
      ? ({entityId: shown.id, entityType: 'comment', postId: shown.feedId} as const)
      : ({entityId: shown.id, entityType: 'post'} as const);
    return (
      <OpenSheet
        key={stage}
        title={formatMessage(sharedMessages.selectTheMostFittingReasonForTheReport)}
        choices={REASONS.map(([reason, message]) => ({
          key: reason,
          text: formatMessage(message),
          onPress: () => dispatch(reportPost.request({...entity, reason})),
        }))}
        onModalHide={onDone}
      />
    );
  }
  return (
    <OpenSheet
      choices={options.map(key => ({key, ...choices[key]}))}
      onModalHide={() => (next.current ? setStage(next.current) : onDone())}
    />
  );
}

function OpenSheet(sheet: {title?: string; choices: Choice[]; onModalHide: () => void}) {
  const [isVisible, setIsVisible] = useState(true);
  return <ChoiceSheet {...sheet} isVisible={isVisible} onClose={() => setIsVisible(false)} />;
}
