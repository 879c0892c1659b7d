/** Contains the client id of an organizer's application that players can authorize. */
export interface Space {
  default_client_id?: string;
  platform?: string;
}
