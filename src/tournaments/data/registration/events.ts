/*
 * Defines the socket actions for a registration that is updated, deleted or loses a player. Each
 * one ties its names to an event getter from the private user channel. The registration slice
 * handles the update and the deletion, and an incomplete update can also lead to a refetch.
 */
import {
  getCompetitionRegistrationDeletedEvent,
  getCompetitionRegistrationPlayerRemovedEvent,
  getCompetitionRegistrationUpdatedEvent,
} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';

export const competitionRegistrationUpdated = createSocketAction(
  'competitionRegistrationUpdated',
  'competition_registration_updated',
  getCompetitionRegistrationUpdatedEvent,
);
export const competitionRegistrationDeleted = createSocketAction(
  'competitionRegistrationDeleted',
  'competition_registration_deleted',
  getCompetitionRegistrationDeletedEvent,
);
export const competitionRegistrationPlayerRemoved = createSocketAction(
  'competitionRegistrationPlayerRemoved',
  'competition_registration_player_removed',
  getCompetitionRegistrationPlayerRemovedEvent,
);
