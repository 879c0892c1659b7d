/** Does nothing, because the app can't rotate a browser window. */
export const orientation = {
  lockPortrait: async (): Promise<void> => undefined,
  unlock: async (): Promise<void> => undefined,
};
