/**
 * An organizer's space. Players can allow the organizer's app to access their accounts.
 * `default_client_id` is the OAuth client id of that app.
 */
export interface Space {
  default_client_id?: string;
  platform?: string;
}
