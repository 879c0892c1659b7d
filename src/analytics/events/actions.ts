import {NotificationInteraction} from '../schema/generated/mobile_v1';
import {createEnvelope} from '../schema/messages';

/**
 * The functions in this file create events for `Analytics.track`. A `userId` that is passed to them
 * has no effect, because the tracker replaces it with the ID of the signed-in user.
 */

export const USER_CLICK_WEB_FROM_MOBILE = 'zelvan.frontend.tracking.v1.UserClickWebFromMobile';
export const USER_PARTICIPATION_CHANGED = 'zelvan.frontend.tracking.v1.UserParticipationChanged';
export const USER_PUSH_NOTIFICATION_INTERACTION =
  'zelvan.mobile.tracking.v1.UserPushNotificationInteraction';
export const VOTE_EVENT = 'zelvan.frontend.tracking.v1.VoteEventView';

/**
 * Matches URL parameters whose values can be secret, such as access tokens. Events must not contain
 * these values.
 */
const SECRET_PARAMETER = /([?&#][^=&#]*(?:token|code|secret|password|key|auth)[^=&#]*=)[^&#]*/gi;

export const UserClickWebFromMobileEvent = (click: {
  targetUrl?: string;
  referringScreen?: string;
}) =>
  createEnvelope(USER_CLICK_WEB_FROM_MOBILE, {
    target_url: click.targetUrl?.replace(SECRET_PARAMETER, '$1'),
    referring_screen: click.referringScreen,
  });

/** An invitation to a championship or a hub. */
interface Invitation {
  userId?: string;
  entityId?: string;
  entityType?: string;
}

const toInvitationMessage = ({userId, entityId, entityType}: Invitation) => ({
  user_id: userId,
  entity_id: entityId,
  entity_type: entityType,
});

export const UserInvitationAcceptedEvent = (invitation: Invitation) =>
  createEnvelope(
    'zelvan.frontend.tracking.v1.UserInvitationAccepted',
    toInvitationMessage(invitation),
  );

export const UserInvitationExpiredEvent = (invitation: Invitation) =>
  createEnvelope(
    'zelvan.frontend.tracking.v1.UserInvitationExpired',
    toInvitationMessage(invitation),
  );

export const UserInvitationJoinErrorEvent = ({
  reason,
  ...invitation
}: Invitation & {reason?: string}) =>
  createEnvelope('zelvan.frontend.tracking.v1.UserInvitationJoinError', {
    ...toInvitationMessage(invitation),
    reason,
  });

export const UserInvitationSharedEvent = ({
  target,
  ...invitation
}: Invitation & {target?: string}) =>
  createEnvelope('zelvan.frontend.tracking.v1.UserInvitationShared', {
    ...toInvitationMessage(invitation),
    target,
  });

/** A player joined or left a championship. `action` is "leave" if the player left. */
export const UserParticipationChangedEvent = (change: {
  userId?: string;
  entityId?: string;
  action: string;
  reason?: string;
}) =>
  createEnvelope(USER_PARTICIPATION_CHANGED, {
    user_id: change.userId,
    entity_id: change.entityId,
    action: change.action,
    reason: change.reason,
  });

export const UserViewTournamentTeamEvent = (view: {userId?: string; entityId?: string}) =>
  createEnvelope('zelvan.frontend.tracking.v1.UserViewTournamentTeam', {
    user_id: view.userId,
    entity_id: view.entityId,
  });

/** A player voted for a feature that the app doesn't have yet, such as missions for a game. */
export const VoteEvent = (vote: {zelvanApp: string; location: string; feature: string}) =>
  createEnvelope(VOTE_EVENT, {
    zelvan_app: vote.zelvanApp,
    location: vote.location,
    feature: vote.feature,
  });

export {NotificationInteraction};

export const UserPushNotificationInteractionEvent = (push: {
  /** Despite this field's name, the value is the notification's category. */
  notificationId: string;
  interaction: NotificationInteraction;
  parameters?: {championshipId?: string; gameId?: string};
}) =>
  createEnvelope(USER_PUSH_NOTIFICATION_INTERACTION, {
    notification_id: push.notificationId,
    interaction: push.interaction,
    parameters: push.parameters && {
      championship_id: push.parameters.championshipId,
      game_id: push.parameters.gameId,
    },
  });
