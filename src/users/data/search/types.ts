/** The fields that search results of any kind can have. */
export interface SearchResult {
  id?: string;
  guid?: string;
  /** Only for players. All other results have a `name`. */
  nickname?: string;
  name?: string;
  avatar?: string;
  verified?: boolean;
  partner?: boolean;
}

export interface SearchPage<R = SearchResult> {
  results?: R[] | null;
  totalCount?: number;
}

export type SearchCategory = 'players' | 'teams' | 'tournaments' | 'organizers' | 'hubs';

/**
 * The first results of each category. The total is in `total_count`, or in `totalCount` if the
 * legacy request was used.
 */
export type GlobalSearchResponse = Partial<
  Record<SearchCategory, SearchPage & {total_count?: number}>
>;

export interface PageArgs {
  limit?: number;
  offset?: number;
}

export interface TextSearchArgs extends PageArgs {
  query?: string;
  params?: object;
}
