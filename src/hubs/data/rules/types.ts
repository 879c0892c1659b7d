/** The rules of a hub or tournament. */
export interface HubRule {
  guid: string;
  name?: string;
  /** The organizer's text. Each line that starts with "# " begins a new section. */
  body?: string | null;
}
