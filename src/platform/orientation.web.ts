/** A browser window has the shape that its user gives it. */
export const orientation = {
  lockPortrait: async (): Promise<void> => undefined,
  unlock: async (): Promise<void> => undefined,
};
