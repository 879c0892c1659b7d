/** The platform's archive numbers messages by the microsecond, so these sort as texts. */
export const isArchiveId = (id: string): boolean => /^\d{16}$/.test(id);

/** Ids of any other kind tell no order. */
export const isEarlier = (id: string, other = ''): boolean =>
  id < other && isArchiveId(id) && isArchiveId(other);
