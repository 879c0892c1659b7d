/**
 * Whether the id comes from the platform's archive. Such an id is a time in microseconds with 16
 * digits, so these ids can be compared as strings.
 */
export const isArchiveId = (id: string): boolean => /^\d{16}$/.test(id);

/**
 * Whether the message with the first id is older than the other message. Always false if one of the
 * ids isn't from the archive, because such ids have no order.
 */
export const isEarlierArchiveId = (id: string, otherId = ''): boolean =>
  id < otherId && isArchiveId(id) && isArchiveId(otherId);

/** Returns the time at which the archive stored the message, if the id is from the archive. */
export const getArchiveIdTimestamp = (id: string): string | undefined =>
  isArchiveId(id)
    ? new Date(Number(id.slice(0, 13))).toISOString().replace('Z', `${id.slice(13)}Z`)
    : undefined;
