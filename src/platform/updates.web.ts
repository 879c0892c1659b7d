/** Does nothing, because browsers always load the latest code. */
export const updates = {
  getRunningLabel: (): string | undefined => undefined,
  fetchUpdate: async (): Promise<void> => undefined,
};
