/** Appends the ids that the list doesn't contain yet. */
export function addIds(
  list: readonly string[] | null | undefined,
  ids: readonly string[],
): string[] {
  return [...new Set([...(list ?? []), ...ids])];
}

export function removeIds(
  list: readonly string[] | null | undefined,
  ids: readonly string[],
): string[] {
  return (list ?? []).filter(id => !ids.includes(id));
}
