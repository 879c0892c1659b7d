/** What every kind of search result may tell. */
export interface SearchResult {
  id?: string;
  guid?: string;
  /** Of a player; everything else has a `name`. */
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

/** The first few results of each family. The legacy request camelizes the count's key. */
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
