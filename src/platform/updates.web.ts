/** A browser always loads the newest script. */
export const updates = {
  getRunningLabel: (): string | undefined => undefined,
  synchronise: async (): Promise<void> => undefined,
};
