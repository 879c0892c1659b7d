/**
 * An organizer's space. `default_client_id` is the OAuth client id of the organizer's app, which
 * players can allow to access their accounts.
 */
export interface Space {
  default_client_id?: string;
  platform?: string;
}
