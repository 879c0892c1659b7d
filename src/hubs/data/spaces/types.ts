/** An organizer's space. Its client id identifies an application that players can authorize. */
export interface Space {
  default_client_id?: string;
  platform?: string;
}
