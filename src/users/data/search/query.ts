export const MINIMUM_QUERY_LENGTH = 2;

export const isQueryLengthValid = (query: string): boolean =>
  query.trim().length >= MINIMUM_QUERY_LENGTH;
