/*
 * Renders one notification from its ID. The row reads the activity from the store, then the
 * profiles that the activity refers to by key, and passes them to `makeActivityRow`, which decides
 * on the message, picture and targets. If the activity, its reference or all its interactors are
 * missing, or the row can't be built, nothing is rendered.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {Pressable} from 'react-native';
import logger from '#/core/log/logger';
import {useAppSelector} from '#/core/store/hooks';
import {formatTimeAgo} from '#/l10n/dateTexts';
import {
  makeSelectSocialProfilesByIds,
  selectSocialProfile,
} from '#/shell/activity/profileSelectors';
import {selectActivity} from '#/shell/activity/selectors';
import {Avatar} from '#/ui/avatar/Avatar';
import ListContent from '#/ui/surfaces/ListContent';
import {SecondaryText} from '#/ui/text/SecondaryText';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, white} from '#/ui/theme/tokens';
import {type ActivityDetails, type ActivityRow, makeActivityRow} from './activityRows';
import {NotificationBadge} from './NotificationBadge';
import {usePressHandler} from './usePressHandler';
import {ZelvanPointsBadge} from './ZelvanPointsBadge';

const Message = styled(Text)`
  align-self: stretch;
  color: ${white.highEmphasis};
`;

const ICON_SIZE = sizing(12);
const SQUARE_STYLE = {borderRadius: sizing(1)};
/**
 * A shared constant gives the selector the same input each time while there is no activity. An
 * inline `[]` would be a new input on every call.
 */
const NO_PROFILE_IDS: readonly string[] = [];

/** Catches and logs the error of an invalid activity, so that the list still shows all others. */
function makeRowSafely(details: ActivityDetails): ActivityRow | undefined {
  try {
    return makeActivityRow(details);
  } catch (error) {
    logger.error(error, {extra: [['activityType', details.activity.type]]});
    return undefined;
  }
}

/**
 * A row in the list of notifications. The list reuses rows for other activities, so
 * `NotificationBadge` needs a `key`. Otherwise, a badge that has faded out would stay invisible for
 * the next activity in the same row.
 */
export function ActivityItem({activityId, now}: {activityId: string; now: number}) {
  const {locale} = useIntl();
  // React calls the function once when the row mounts, so each row keeps its own selector. Rows
  // that shared one would keep replacing each other's input.
  const [selectProfiles] = useState(makeSelectSocialProfilesByIds);
  const activity = useAppSelector(state => selectActivity(state, {activityId}));
  // An empty ID finds no profile. It stands for a missing activity here, and `normalizeActivities`
  // also stores it for a missing profile.
  const reference = useAppSelector(state =>
    selectSocialProfile(state, {profileId: activity?.reference ?? ''}),
  );
  const interactors = useAppSelector(state =>
    selectProfiles(state, {profileIds: activity?.interactors ?? NO_PROFILE_IDS}),
  );
  // React needs the same hooks in each render, so all of them have to come before the early
  // returns below.
  const getPressHandler = usePressHandler();
  // The selector leaves out profiles that aren't in the store, so this is the first one found, not
  // necessarily the first in the activity.
  const [firstInteractor] = interactors;
  if (!activity || !reference || !firstInteractor) return null;
  // `time` is undefined if the date couldn't be parsed. The row then shows its picture and badge,
  // but neither message nor age.
  const {data, created_at: time} = activity;
  const row = makeRowSafely({activity, data, reference, interactors, firstInteractor});
  if (!row) return null;

  return (
    <ListContent
      testID={activityId}
      isTopAligned
      onPress={getPressHandler(row.target)}
      leftSlot={
        <Pressable accessible={false} tabIndex={-1} onPress={getPressHandler(row.iconTarget)}>
          {row.points === undefined ? (
            <Avatar
              src={row.icon}
              size={ICON_SIZE}
              style={row.isSquared && SQUARE_STYLE}
              imageStyle={row.isSquared && SQUARE_STYLE}
            />
          ) : (
            <ZelvanPointsBadge points={row.points} />
          )}
        </Pressable>
      }
      middleSlot={
        time && (
          <>
            <Message size="large">{row.message}</Message>
            <SecondaryText testID={String(time)}>{formatTimeAgo(time, now, locale)}</SecondaryText>
          </>
        )
      }
      rightSlot={
        <NotificationBadge
          key={activityId}
          isUnread={activity.status === 'unread'}
          testID="unread-dot"
        />
      }
    />
  );
}
