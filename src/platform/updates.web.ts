/** A browser always loads the newest script. */
export const updates = {
  runningLabel: (): string | undefined => undefined,
  synchronise: async (): Promise<void> => undefined,
};
