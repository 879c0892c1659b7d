/*
 * Turns an activity and the profiles around it into plain row data: a message, a picture or
 * points, and press targets. `makeActivityRow` looks up the activity's type in `ACTIVITY_ROWS` and
 * calls the factory stored there. Factories wrapped in `withData` throw when the activity has no
 * data, and `requireField` does the same for single fields, so the caller has to handle errors.
 * The factories call no hooks and keep no state; hooks run later, inside the components that they
 * place in the message.
 */
import type {ReactNode} from 'react';
import {FormattedNumber} from 'react-intl';
import {makeSocialProfileId, type SocialProfile} from '#/feed/data/socialProfiles/types';
import {FormattedNumberByThousand} from '#/l10n/FormattedNumberByThousand';
import {isSharedMessagesKey} from '#/l10n/sharedMessages';
import {RewardType} from '#/missions/data/campaigns/types';
import {OrderType} from '#/missions/data/monetization/orders';
import type {Activity, ActivityData} from '#/shell/activity/types';
import {
  joinTexts,
  makeInteractorsBasedText,
  PlayerName,
  ReferredUserRegisteredGameMessage,
  renderMessage,
  renderProfileType,
  renderReason,
  renderWithHeadline,
  SeasonEndReward,
  Strong,
} from './activityTexts';
import type {PressTarget} from './usePressHandler';

/** The content of a row, and the screens that open when the user presses the row or its picture. */
export interface ActivityRow {
  /**
   * Absent for unknown types and for moderation actions other than a ban or a warning; null if an
   * interactors-based text finds no interactor.
   */
  message?: ReactNode;
  /** The URL of a picture. The default avatar is shown if there is none. */
  icon?: string;
  /**
   * Set for pictures of items, missions and rewards, and left out for avatars.
   */
  isSquared?: boolean;
  /** An amount of points, which is shown instead of a picture. */
  points?: number;
  /**
   * Without a target, `usePressHandler` returns no handler, so the row doesn't react to presses.
   */
  target?: PressTarget;
  iconTarget?: PressTarget;
}

/** An activity with the profiles that it refers to. */
export interface ActivityDetails {
  activity: Activity;
  data?: ActivityData | null;
  reference: SocialProfile;
  interactors: readonly SocialProfile[];
  /**
   * Required even though `interactors` may be empty, so whoever builds the details must always
   * supply a profile.
   */
  firstInteractor: SocialProfile;
}

type ActivityRowFactory = (details: ActivityDetails) => ActivityRow;

/**
 * Narrows `data`, so that factories inside `withData` can read its fields without a null check.
 * The single fields remain optional.
 */
interface DetailsWithData extends ActivityDetails {
  data: ActivityData;
}

/** Throws an error if the value is missing, because the row would make no sense without it. */
function requireField<T>(value: T | null | undefined): T {
  // Only null and undefined count as missing. A season or a rating change of 0 is a valid value
  // and passes.
  if (value === undefined || value === null)
    throw new Error('An activity lacks a field that its row needs');
  return value;
}

/** Wraps a function that needs the activity's data. Without data, the list omits the row. */
const withData =
  (makeRow: (details: DetailsWithData) => ActivityRow): ActivityRowFactory =>
  details =>
    makeRow({...details, data: requireField(details.data)});

/**
 * Targets are plain data. `usePressHandler` turns a `screen` into a navigation action and a `page`
 * into a link to the website in the user's language.
 */
const getUserTarget = ({id}: SocialProfile): PressTarget => ({screen: 'User', params: {id}});
const getTeamTarget = ({id}: SocialProfile): PressTarget => ({screen: 'Team', params: {id}});
const getMissionTarget = ({id}: SocialProfile): PressTarget => ({screen: 'Mission', params: {id}});
const getChampionshipTarget = ({id}: SocialProfile): PressTarget => ({
  screen: 'Championship',
  params: {id},
});
const PRIZES_PAGE: PressTarget = {page: '/settings/prizes'};
const DROPS_PAGE: PressTarget = {page: '/settings/drops'};

/**
 * The reference stands in for the post if `post_id` is missing: with `post_id` "p1" and reference
 * "c7" the target is "p1", without it "c7". `shouldPush` puts a new screen on the stack, so a post
 * that is already open stays beneath it.
 */
const getPostTarget = ({data, reference}: DetailsWithData): PressTarget => ({
  screen: 'Post',
  params: {
    id: data.post_id ?? reference.id,
    feedId: makeSocialProfileId({id: data.profile_id, type: data.profile_type}),
  },
  shouldPush: true,
});

/**
 * Factories spread these fields first and then add their own, so a later key with the same name
 * wins.
 */
const getInteractorFields = ({firstInteractor}: ActivityDetails) => ({
  icon: firstInteractor.avatar,
  iconTarget: getUserTarget(firstInteractor),
});

/** Creates the row of an activity about a post or a comment, such as a new like. */
const makePostRow = withData(details => ({
  ...getInteractorFields(details),
  message: makeInteractorsBasedText(details),
  target: getPostTarget(details),
}));

/**
 * Reads the camelCase `championshipAvatar`. The removal row reads `championship_avatar` instead,
 * because the two spellings are separate fields of the data.
 */
const getChampionshipFields = ({data, reference}: DetailsWithData) => ({
  icon: data.championshipAvatar,
  target: getChampionshipTarget(reference),
});

/** Whether the player still has to complete steps that a tournament requires from participants. */
const hasMissingJoinSteps = ({data, firstInteractor}: DetailsWithData) =>
  data.nonComplyingUsers?.includes(firstInteractor.id);

/**
 * The branches go from the most specific reward to a general text, and the first match returns.
 */
const makeMissionCompletedRow = withData(({data, reference, firstInteractor}) => {
  const target = getMissionTarget(reference);
  // Points of 0 or a missing amount fail the check below, so the row ends up with the general text
  // instead of an offer to claim nothing.
  const points = data.reward_points_amount;
  // Shared by the branches that show a picture of the reward; each adds only its message.
  const reward = {target, icon: data.reward_image, isSquared: true};
  if (data.reward_type === RewardType.ZelvanPoints && points) {
    const amount = <FormattedNumberByThousand value={points} />;
    const message = renderWithHeadline(
      'missionCompleted',
      renderMessage('claimXPointsNow', {amount}),
    );
    // Returns `points` and no `icon`, because the amount takes the place of the picture.
    return {message, points, target};
  }
  if (data.reward_type === RewardType.ShopItem || data.reward_type === RewardType.Code) {
    return {
      ...reward,
      message: renderWithHeadline('missionCompleted', renderMessage('claimYourReward')),
    };
  }
  if (data.reward_type === RewardType.CompetitionEntry) {
    const entry = renderMessage('claimYourTicketForASpecialLeaderboardWithExclusivePrizes');
    return {...reward, message: renderWithHeadline('missionCompleted', entry)};
  }
  // Reached for any other reward type or none. The picture is an avatar here, so `isSquared` stays
  // unset.
  return {
    message: renderMessage('youCompletedX', {name: data.mission_name}),
    icon: firstInteractor.avatar,
    target,
  };
});

/**
 * The row itself has no target. Only the picture and the name in the text open a profile.
 */
const makeChampionshipRemovalRow = withData(({data, firstInteractor}) => {
  // Both conditions must hold: a profile with a name counts as a player even if its ID is
  // "system".
  const isBySystem = !firstInteractor.name && ['system', 'service'].includes(firstInteractor.id);
  // The reason serves directly as a message key, so it must be one that the app knows. Removals by
  // the system, and reasons that are missing or unknown, use "systemRemoval".
  const reason = !isBySystem && isSharedMessagesKey(data.reason) ? data.reason : 'systemRemoval';
  // The ID is the last resort, so the text has something to show for a profile without a name. A
  // press on the name opens the first interactor's profile, whichever name is displayed.
  const name = data.affected_user ?? firstInteractor.name ?? firstInteractor.id;
  return {
    message: renderMessage(reason, {
      tag: data.tag,
      userName: <PlayerName profile={firstInteractor} name={name} />,
      championshipName: data.championship_name,
    }),
    icon: data.championship_avatar,
    iconTarget: getUserTarget(firstInteractor),
  };
});

/**
 * Mission rewards are handled first, then season rewards and competition drops, and the rest gets
 * a general text. Each case leads to the prizes page.
 */
const makeShopOrderRow = withData(({data}) => {
  // This `type` comes from the data and tells kinds of orders apart. It isn't the activity's type,
  // which has already selected this factory.
  const {type, item_name: itemName, competition_name: competitionName} = data;
  const isMissionReward =
    data.created_by === 'campaign-api' || data.created_by === 'campaign-collector';
  if (isMissionReward) {
    // Players only get a code for another platform if they have linked their account there.
    // Otherwise, ask them to link it.
    const isLinkMissing =
      data.order_type === OrderType.ExternalCode && data.is_platform_account_linked === false;
    // Only an explicit false asks the player to link the account. If `is_platform_account_linked`
    // is missing, the row says that the item was received.
    const text = isLinkMissing
      ? renderMessage('linkAccountToClaimReward')
      : renderMessage('receivedShopItem', {shopItemName: itemName});
    return {
      message: renderWithHeadline('missionCompleted', text),
      icon: data.item_image_url,
      isSquared: true,
      target: PRIZES_PAGE,
    };
  }
  if (type === 'season_end_reward' && data.game) {
    // A component rather than a call to `renderMessage`, because it reads the game's name from the
    // store with a hook. The fields of the data become its props.
    return {message: <SeasonEndReward {...data} />, target: PRIZES_PAGE};
  }
  // Both names appear in the text, so an order that lacks either one falls through to the general
  // text.
  if (type === 'competition_drop' && itemName && competitionName) {
    const values = {itemName, competitionName};
    return {message: renderMessage('youReceivedXForParticipatingInX', values), target: PRIZES_PAGE};
  }
  return {message: renderMessage('youReceivedCustomZelvanDrop'), target: PRIZES_PAGE};
});

/**
 * A drop has either points or a squared picture, never both. The two drop rows share these fields
 * and differ only in their message.
 */
const getDropFields = ({data}: DetailsWithData) => ({
  ...(data.drop_type === 'ZELVAN_POINTS'
    ? {points: data.drop_quantity}
    : {icon: data.drop_image_url, isSquared: true}),
  target: DROPS_PAGE,
});

const makeModerationRow = withData(({data}) => {
  // Lowercased so that "BAN" and "ban" are treated alike.
  const action = data.action?.toLowerCase();
  // Other actions give an empty row. This check comes before the one for the reason, so such an
  // action doesn't throw when it has no reason.
  if (action !== 'ban' && action !== 'warning') return {};
  const reason = renderReason(requireField(data.reason));
  return {message: renderMessage(action === 'ban' ? 'activityBan' : 'activityWarning', {reason})};
});

/**
 * Returns only the sign, so the caller must format the absolute value. Zero has no sign.
 */
const getSign = (value: number) => (value > 0 ? '+' : value < 0 ? '-' : '');

/** The functions that create the rows, by type of activity. */
export const ACTIVITY_ROWS = {
  // Friends, followers and posts
  user_friendship_accepted: ({reference}) => ({
    message: renderMessage('friendshipAccepted', {name: <PlayerName profile={reference} />}),
    icon: reference.avatar,
    target: getUserTarget(reference),
    iconTarget: getUserTarget(reference),
  }),
  // Uses `Strong` instead of `PlayerName`, so the name has no press handler of its own; the row
  // and the picture open the profile.
  platform_relationship_imported: ({reference}) => ({
    message: renderMessage('steamFriendJoinedZelvan', {name: <Strong>{reference.name}</Strong>}),
    icon: reference.avatar,
    target: getUserTarget(reference),
    iconTarget: getUserTarget(reference),
  }),
  // The message key is built from the activity's type, here "follow_one" or "follow_many",
  // depending on whether there is a second interactor. Renaming the type therefore needs matching
  // texts.
  follow: details => ({
    ...getInteractorFields(details),
    message: makeInteractorsBasedText(details),
    target: getUserTarget(details.firstInteractor),
  }),
  comment_like_created: makePostRow,
  post_like_created: makePostRow,
  comment_created: makePostRow,
  repost_created: makePostRow,
  mention: makePostRow,
  // Keeps the picture and targets of a post row, but replaces its message with a fixed text that
  // names only the first interactor. It still throws without data, because `makePostRow` does.
  post_mention: details => ({
    ...makePostRow(details),
    message: renderMessage('post_mention', {
      name: <PlayerName profile={details.firstInteractor} />,
    }),
  }),
  // Needs no data and has no target, but a press on the name in the text still opens a profile.
  referred_user_created: details => ({
    message: makeInteractorsBasedText(details),
    icon: details.firstInteractor.avatar,
  }),
  // Not wrapped in `withData`, because the general text works without data. With data, three
  // interactors give an `otherCount` of 2, and a single one gives 0, which selects the singular
  // text.
  referred_user_processed: details => ({
    message: details.data ? (
      <ReferredUserRegisteredGameMessage
        interactorName={details.firstInteractor.name}
        otherCount={details.activity.interactors.length - 1}
        game={details.data.game}
      />
    ) : (
      makeInteractorsBasedText(details)
    ),
    icon: details.firstInteractor.avatar,
  }),

  // Teams and tournaments
  user_team_invite: ({reference, firstInteractor}) => ({
    message: renderMessage('userInvite', {
      name: <PlayerName profile={firstInteractor} />,
      referenceType: renderProfileType(reference),
      referenceName: <Strong>{reference.name}</Strong>,
    }),
    icon: reference.avatar,
    target: getTeamTarget(reference),
    iconTarget: getTeamTarget(reference),
  }),
  tournament_invitation_request: withData(details => ({
    ...getInteractorFields(details),
    message: renderMessage('userInvite', {
      name: <PlayerName profile={details.firstInteractor} />,
      referenceType: renderProfileType(details.reference),
      referenceName: details.data.tournament_name,
    }),
  })),
  tournament_player_left: withData(details => ({
    ...getInteractorFields(details),
    message: renderMessage('userLeft', {
      name: <PlayerName profile={details.firstInteractor} />,
      referenceType: renderProfileType(details.reference),
      referenceName: details.data.tournament_name,
    }),
  })),
  championship_subscription_join_requirements_missing_reminder: withData(details => ({
    ...getChampionshipFields(details),
    message: renderMessage(
      hasMissingJoinSteps(details)
        ? 'youNeedToCompleteJoinStepsInOrderToJoinX'
        : 'yourTeamMembersMustCompleteJoinStepsInOrderToJoinX',
      {championshipName: details.data.championshipName},
    ),
  })),
  championship_screening_completion_required: withData(details => ({
    ...getChampionshipFields(details),
    message: renderMessage('xInvitedYouToPlayXInTheX', {
      nickname: details.firstInteractor.name,
      game: details.data.game,
      competition: details.data.championshipName ?? '',
    }),
  })),
  championship_join_requirements_updated: withData(details => ({
    ...getChampionshipFields(details),
    message: renderMessage('championshipRequirementsUpdate', {
      championshipName: details.data.championshipName,
    }),
    iconTarget: getUserTarget(details.firstInteractor),
  })),
  championship_user_subscription_removed: makeChampionshipRemovalRow,
  championship_user_subscription_removed_unmet_requirements: withData(details => {
    // A game mode of "1v1" takes precedence: its text applies whether or not the player has
    // missing steps.
    const {gameMode, championshipName} = details.data;
    // Distinguishes a removal that the first interactor's own missing steps explain from one where
    // that player isn't in `nonComplyingUsers`.
    const team = hasMissingJoinSteps(details) ? 'youTeamScreeningRemoval' : 'xTeamScreeningRemoval';
    return {
      ...getChampionshipFields(details),
      message: renderMessage(gameMode === '1v1' ? 'soloScreeningRemoval' : team, {
        championshipName,
      }),
      iconTarget: getUserTarget(details.firstInteractor),
    };
  }),

  // Missions, rewards and points
  user_joined_campaign: withData(({data, reference}) => ({
    message: renderWithHeadline('missionActivated', renderMessage('keepPlayingToReceiveRewards')),
    icon: data.mission_notification_image,
    isSquared: true,
    target: getMissionTarget(reference),
  })),
  user_mission_completed: makeMissionCompletedRow,
  reward_not_claimed_reminder: withData(({data, reference}) => ({
    message: renderWithHeadline(
      'missionCompleted',
      renderMessage('only48HLeftToClaimYourPartnerReward', {partner: data.organizer_name}),
    ),
    icon: data.reward_image_url,
    isSquared: true,
    target: getMissionTarget(reference),
  })),
  shop_order_created: makeShopOrderRow,
  shop_order_expiration_reminder: withData(({data}) => ({
    message: renderWithHeadline(
      'missionCompleted',
      renderMessage('only48HLeftToClaimYourPartnerReward', {partner: data.organizer_name}),
    ),
    icon: data.item_image_url,
    isSquared: true,
    target: PRIZES_PAGE,
  })),
  drop_status_updated: withData(details => ({
    ...getDropFields(details),
    message: renderWithHeadline('dropReceived', renderMessage('youReceivedADrop')),
  })),
  drop_not_claimed_reminder: withData(details => ({
    ...getDropFields(details),
    message: renderWithHeadline('dropReceived', renderMessage('yourDropIsAboutToExpireClaimNow')),
  })),
  user_points_updated: withData(({data}) => ({
    message: renderMessage('userPointsAdded', {amount: data.amount}),
  })),

  // Skill, bans and reviews
  user_division_changed: withData(details => ({
    ...getInteractorFields(details),
    message: renderMessage(
      details.data.action === 'promotion' ? 'userDivisionPromoted' : 'userDivisionDemoted',
      {
        division: details.data.division,
        season: <FormattedNumber value={requireField(details.data.season)} />,
        matchmaking: details.data.matchmaking_name,
      },
    ),
    target: getUserTarget(details.firstInteractor),
  })),
  user_elo_reverted: withData(({data, reference}) => {
    // The sign and the number are rendered separately: -25 becomes "-" and 25, 25 becomes "+" and
    // 25, and 0 stays without a sign.
    const delta = requireField(data.rating_delta);
    return {
      message: renderMessage('userEloReverted', {
        rating_delta: (
          <>
            {getSign(delta)}
            <FormattedNumber value={Math.abs(delta)} />
          </>
        ),
        reason: data.reason,
        name: <PlayerName profile={reference} />,
      }),
      target: getUserTarget(reference),
    };
  }),
  // Version 2 and activities without data use a text that has no reason. In the remaining case the
  // reason is required, and the row throws without it.
  user_ban_notify: ({activity, data, reference}) => {
    const name = <PlayerName profile={reference} />;
    return {
      message:
        activity.version === 2 || !data
          ? renderMessage('reported_user_was_banned', {name})
          : renderMessage('reported_user_banned', {
              name,
              reason: renderReason(requireField(data.reason)),
            }),
    };
  },
  user_ban_created: ({data}) => {
    // Gives an empty row instead of an error, unlike the factories in `withData`.
    if (!data) return {};
    // A `reason_type` is looked up as a message key after its spaces become underscores, whereas
    // `reason` is inserted as it is.
    const reason = data.reason_type ? renderReason(data.reason_type) : data.reason;
    return {message: renderMessage('activityBan', {reason})};
  },
  sheriff_action: makeModerationRow,
  // Reads nothing from the details, so it can't fail on missing fields.
  judge_case_reminder: () => ({
    message: joinTexts(renderMessage('caseReview'), renderMessage('casesToReview')),
  }),
} satisfies Record<string, ActivityRowFactory>;

/**
 * `satisfies` checks each factory but keeps the literal keys. Annotating the object as a record
 * would widen this type to `string`.
 */
export type ActivityType = keyof typeof ACTIVITY_ROWS;

/**
 * Checks own keys only. With the `in` operator, a type such as "toString" would match an inherited
 * method and be called as a factory.
 */
const isActivityType = (type: string): type is ActivityType => Object.hasOwn(ACTIVITY_ROWS, type);

/** Creates an activity's row. If the app doesn't know the type, the row only shows the time. */
export const makeActivityRow: ActivityRowFactory = details => {
  const {type} = details.activity;
  return isActivityType(type) ? ACTIVITY_ROWS[type](details) : {};
};
