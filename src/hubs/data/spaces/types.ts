/**
 * An organizer's space has an app that players can allow to access their accounts.
 * `default_client_id` is the OAuth client id of this app.
 */
export interface Space {
  default_client_id?: string;
  platform?: string;
}
