import type {ReactNode} from 'react';
import {FormattedNumber} from 'react-intl';
import {makeSocialProfileId, type SocialProfile} from '#/feed/data/socialProfiles/types';
import {FormattedNumberByThousand} from '#/l10n/FormattedNumberByThousand';
import {isSharedMessagesKey} from '#/l10n/sharedMessages';
import {RewardType} from '#/missions/data/campaigns/types';
import {OrderType} from '#/missions/data/monetization/orders';
import type {Activity, ActivityData} from '#/shell/activity/types';
import type {Target} from './targets';
import {
  join,
  makeInteractorsBasedText,
  PlayerName,
  ReferredUserRegisteredGameMessage,
  renderMessage,
  SeasonEndReward,
  Strong,
  sayReason,
  sayType,
  withHeadline,
} from './texts';

/** What a row shows, and where a press on it or on its picture leads. */
export interface ActivityRow {
  message?: ReactNode;
  /** The address of a picture; without one it is the default avatar. */
  icon?: string;
  isSquared?: boolean;
  /** Shown in place of a picture. */
  points?: number;
  target?: Target;
  iconTarget?: Target;
}

/** An activity with what is known of whoever takes part in it. */
export interface Happened {
  activity: Activity;
  /** Some types have none. Where a row needs it all the same, it can't be built. */
  data: ActivityData;
  reference: SocialProfile;
  interactors: readonly SocialProfile[];
  /** The first of the interactors. */
  first: SocialProfile;
}

type MakeRow = (happened: Happened) => ActivityRow;

/** A field without which a row would say nothing. */
function need<T>(value: T | null | undefined): T {
  if (value === undefined || value === null)
    throw new Error('An activity lacks a field that its row needs');
  return value;
}

const userOf = ({id}: SocialProfile): Target => ({screen: 'User', params: {id}});
const teamOf = ({id}: SocialProfile): Target => ({screen: 'Team', params: {id}});
const missionOf = ({id}: SocialProfile): Target => ({screen: 'Mission', params: {id}});
const championshipOf = ({id}: SocialProfile): Target => ({screen: 'Championship', params: {id}});
const PRIZES: Target = {page: '/settings/prizes'};
const DROPS: Target = {page: '/settings/drops'};

const postOf = ({data, reference}: Happened): Target => ({
  screen: 'Post',
  params: {
    id: data.post_id ?? reference.id,
    feedId: makeSocialProfileId({id: data.profile_id, type: data.profile_type}),
  },
  isNew: true,
});

const aboutFirst = ({first}: Happened) => ({icon: first.avatar, iconTarget: userOf(first)});

/** Somebody did something with a post or a comment. */
const aboutPost: MakeRow = happened => ({
  ...aboutFirst(happened),
  message: makeInteractorsBasedText(happened),
  target: postOf(happened),
});

const aboutChampionship = ({data, reference}: Happened) => ({
  icon: data.championshipAvatar,
  target: championshipOf(reference),
});

const isNotReady = ({data, first}: Happened) => data.nonComplyingUsers?.includes(first.id);

const completedMission: MakeRow = ({data, reference, first}) => {
  const target = missionOf(reference);
  const points = data.reward_points_amount;
  const reward = {target, icon: data.reward_image, isSquared: true};
  if (data.reward_type === RewardType.ZelvanPoints && points) {
    const amount = <FormattedNumberByThousand value={points} />;
    const message = withHeadline('missionCompleted', renderMessage('claimXPointsNow', {amount}));
    return {message, points, target};
  }
  if (data.reward_type === RewardType.ShopItem || data.reward_type === RewardType.Code) {
    return {...reward, message: withHeadline('missionCompleted', renderMessage('claimYourReward'))};
  }
  if (data.reward_type === RewardType.CompetitionEntry) {
    const entry = renderMessage('claimYourTicketForASpecialLeaderboardWithExclusivePrizes');
    return {...reward, message: withHeadline('missionCompleted', entry)};
  }
  return {
    message: renderMessage('youCompletedX', {name: data.mission_name}),
    icon: first.avatar,
    target,
  };
};

const removedFromChampionship: MakeRow = ({data, first}) => {
  const isBySystem = !first.name && ['system', 'service'].includes(first.id);
  const reason = !isBySystem && isSharedMessagesKey(data.reason) ? data.reason : 'systemRemoval';
  const name = data.affected_user ?? first.name ?? first.id;
  return {
    message: renderMessage(reason, {
      tag: data.tag,
      userName: <PlayerName profile={first} name={name} />,
      championshipName: data.championship_name,
    }),
    icon: data.championship_avatar,
    iconTarget: userOf(first),
  };
};

const orderedFromShop: MakeRow = ({data}) => {
  const {type, item_name: itemName, competition_name: competitionName} = data;
  if (data.created_by === 'campaign-api' || data.created_by === 'campaign-collector') {
    // A code of another platform can't be sent to a player who has no account there.
    const isLinkMissing =
      data.order_type === OrderType.ExternalCode && data.is_platform_account_linked === false;
    const text = isLinkMissing
      ? renderMessage('linkAccountToClaimReward')
      : renderMessage('receivedShopItem', {shopItemName: itemName});
    return {
      message: withHeadline('missionCompleted', text),
      icon: data.item_image_url,
      isSquared: true,
      target: PRIZES,
    };
  }
  if (type === 'season_end_reward' && data.game) {
    return {message: <SeasonEndReward {...data} />, target: PRIZES};
  }
  if (type === 'competition_drop' && itemName && competitionName) {
    const values = {itemName, competitionName};
    return {message: renderMessage('youReceivedXForParticipatingInX', values), target: PRIZES};
  }
  return {message: renderMessage('youReceivedCustomZelvanDrop'), target: PRIZES};
};

const aboutDrop = ({data}: Happened) => ({
  ...(data.drop_type === 'ZELVAN_POINTS'
    ? {points: data.drop_quantity}
    : {icon: data.drop_image_url, isSquared: true}),
  target: DROPS,
});

const moderated: MakeRow = ({data}) => {
  const action = data.action?.toLowerCase();
  if (action !== 'ban' && action !== 'warning') return {};
  const reason = sayReason(need(data.reason));
  return {message: renderMessage(action === 'ban' ? 'activityBan' : 'activityWarning', {reason})};
};

const signOf = (value: number) => (value > 0 ? '+' : value < 0 ? '-' : '');

/** Everything that can happen to a player. */
export const ACTIVITY_ROWS = {
  // Friends, followers and posts
  user_friendship_accepted: ({reference}) => ({
    message: renderMessage('friendshipAccepted', {name: <PlayerName profile={reference} />}),
    icon: reference.avatar,
    target: userOf(reference),
    iconTarget: userOf(reference),
  }),
  platform_relationship_imported: ({reference}) => ({
    message: renderMessage('steamFriendJoinedZelvan', {name: <Strong>{reference.name}</Strong>}),
    icon: reference.avatar,
    target: userOf(reference),
    iconTarget: userOf(reference),
  }),
  follow: happened => ({
    ...aboutFirst(happened),
    message: makeInteractorsBasedText(happened),
    target: userOf(happened.first),
  }),
  comment_like_created: aboutPost,
  post_like_created: aboutPost,
  comment_created: aboutPost,
  repost_created: aboutPost,
  mention: aboutPost,
  post_mention: happened => ({
    ...aboutPost(happened),
    message: renderMessage('post_mention', {name: <PlayerName profile={happened.first} />}),
  }),
  referred_user_created: happened => ({
    message: makeInteractorsBasedText(happened),
    icon: happened.first.avatar,
  }),
  referred_user_processed: happened => ({
    message: happened.data ? (
      <ReferredUserRegisteredGameMessage
        interactorName={happened.first.name}
        others={happened.activity.interactors.length - 1}
        game={happened.data.game}
      />
    ) : (
      makeInteractorsBasedText(happened)
    ),
    icon: happened.first.avatar,
  }),

  // Teams and tournaments
  user_team_invite: ({reference, first}) => ({
    message: renderMessage('userInvite', {
      name: <PlayerName profile={first} />,
      referenceType: sayType(reference),
      referenceName: <Strong>{reference.name}</Strong>,
    }),
    icon: reference.avatar,
    target: teamOf(reference),
    iconTarget: teamOf(reference),
  }),
  tournament_invitation_request: happened => ({
    ...aboutFirst(happened),
    message: renderMessage('userInvite', {
      name: <PlayerName profile={happened.first} />,
      referenceType: sayType(happened.reference),
      referenceName: happened.data.tournament_name,
    }),
  }),
  tournament_player_left: happened => ({
    ...aboutFirst(happened),
    message: renderMessage('userLeft', {
      name: <PlayerName profile={happened.first} />,
      referenceType: sayType(happened.reference),
      referenceName: happened.data.tournament_name,
    }),
  }),
  championship_subscription_join_requirements_missing_reminder: happened => ({
    ...aboutChampionship(happened),
    message: renderMessage(
      isNotReady(happened)
        ? 'youNeedToCompleteJoinStepsInOrderToJoinX'
        : 'yourTeamMembersMustCompleteJoinStepsInOrderToJoinX',
      {championshipName: happened.data.championshipName},
    ),
  }),
  championship_screening_completion_required: happened => ({
    ...aboutChampionship(happened),
    message: renderMessage('xInvitedYouToPlayXInTheX', {
      nickname: happened.first.name,
      game: happened.data.game,
      competition: happened.data.championshipName ?? '',
    }),
  }),
  championship_join_requirements_updated: happened => ({
    ...aboutChampionship(happened),
    message: renderMessage('championshipRequirementsUpdate', {
      championshipName: happened.data.championshipName,
    }),
    iconTarget: userOf(happened.first),
  }),
  championship_user_subscription_removed: removedFromChampionship,
  championship_user_subscription_removed_unmet_requirements: happened => {
    const {gameMode, championshipName} = happened.data;
    const team = isNotReady(happened) ? 'youTeamScreeningRemoval' : 'xTeamScreeningRemoval';
    return {
      ...aboutChampionship(happened),
      message: renderMessage(gameMode === '1v1' ? 'soloScreeningRemoval' : team, {
        championshipName,
      }),
      iconTarget: userOf(happened.first),
    };
  },

  // Missions, rewards and points
  user_joined_campaign: ({data, reference}) => ({
    message: withHeadline('missionActivated', renderMessage('keepPlayingToReceiveRewards')),
    icon: data.mission_notification_image,
    isSquared: true,
    target: missionOf(reference),
  }),
  user_mission_completed: completedMission,
  reward_not_claimed_reminder: ({data, reference}) => ({
    message: withHeadline(
      'missionCompleted',
      renderMessage('only48HLeftToClaimYourPartnerReward', {partner: data.organizer_name}),
    ),
    icon: data.reward_image_url,
    isSquared: true,
    target: missionOf(reference),
  }),
  shop_order_created: orderedFromShop,
  shop_order_expiration_reminder: ({data}) => ({
    message: withHeadline(
      'missionCompleted',
      renderMessage('only48HLeftToClaimYourPartnerReward', {partner: data.organizer_name}),
    ),
    icon: data.item_image_url,
    isSquared: true,
    target: PRIZES,
  }),
  drop_status_updated: happened => ({
    ...aboutDrop(happened),
    message: withHeadline('dropReceived', renderMessage('youReceivedADrop')),
  }),
  drop_not_claimed_reminder: happened => ({
    ...aboutDrop(happened),
    message: withHeadline('dropReceived', renderMessage('yourDropIsAboutToExpireClaimNow')),
  }),
  user_points_updated: ({data}) => ({
    message: renderMessage('userPointsAdded', {amount: data.amount}),
  }),

  // Skill, bans and reviews
  user_division_changed: happened => ({
    ...aboutFirst(happened),
    message: renderMessage(
      happened.data.action === 'promotion' ? 'userDivisionPromoted' : 'userDivisionDemoted',
      {
        division: happened.data.division,
        season: <FormattedNumber value={need(happened.data.season)} />,
        matchmaking: happened.data.matchmaking_name,
      },
    ),
    target: userOf(happened.first),
  }),
  user_elo_reverted: ({data, reference}) => {
    const delta = need(data.rating_delta);
    return {
      message: renderMessage('userEloReverted', {
        rating_delta: (
          <>
            {signOf(delta)}
            <FormattedNumber value={Math.abs(delta)} />
          </>
        ),
        reason: data.reason,
        name: <PlayerName profile={reference} />,
      }),
      target: userOf(reference),
    };
  },
  user_ban_notify: ({activity, data, reference}) => {
    const name = <PlayerName profile={reference} />;
    return {
      message:
        activity.version === 2 || !data
          ? renderMessage('reported_user_was_banned', {name})
          : renderMessage('reported_user_banned', {name, reason: sayReason(need(data.reason))}),
    };
  },
  user_ban_created: ({data}) => {
    if (!data) return {};
    const reason = data.reason_type ? sayReason(data.reason_type) : data.reason;
    return {message: renderMessage('activityBan', {reason})};
  },
  sheriff_action: moderated,
  judge_case_reminder: () => ({
    message: join(renderMessage('caseReview'), renderMessage('casesToReview')),
  }),
} satisfies Record<string, MakeRow>;

export type ActivityType = keyof typeof ACTIVITY_ROWS;

const isKnown = (type: string): type is ActivityType => Object.hasOwn(ACTIVITY_ROWS, type);

/** The row of an activity. One of a type that this version doesn't know says only when it was. */
export const makeActivityRow: MakeRow = happened => {
  const {type} = happened.activity;
  return isKnown(type) ? ACTIVITY_ROWS[type](happened) : {};
};
