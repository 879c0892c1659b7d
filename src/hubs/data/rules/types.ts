/** The rules of a hub or a tournament. */
export interface HubRule {
  guid: string;
  name?: string;
  /** As the organizer wrote it; a line that begins with "# " opens a section. */
  body?: string | null;
}
