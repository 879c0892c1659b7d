/** A browser always loads the newest script. */
export const updates = {
  getRunningLabel: (): string | undefined => undefined,
  fetchUpdate: async (): Promise<void> => undefined,
};
