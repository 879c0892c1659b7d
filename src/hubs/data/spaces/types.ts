/** An organizer's applications that players can authorize. */
export interface Space {
  default_client_id?: string;
  platform?: string;
}
