/** The platform's archive numbers messages by the microsecond, so these sort as texts. */
export const isArchiveId = (id: string): boolean => /^\d{16}$/.test(id);

/** Ids of any other kind tell no order. */
export const isEarlierArchiveId = (id: string, otherId = ''): boolean =>
  id < otherId && isArchiveId(id) && isArchiveId(otherId);

/** When the archive has taken a message in, as far as its id tells. */
export const getArchiveIdTimestamp = (id: string): string | undefined =>
  isArchiveId(id)
    ? new Date(Number(id.slice(0, 13))).toISOString().replace('Z', `${id.slice(13)}Z`)
    : undefined;
