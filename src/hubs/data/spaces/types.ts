/** Where an organizer keeps the applications that players may authorise. */
export interface Space {
  default_client_id?: string;
  platform?: string;
}
