/** A tab of its own. */
export const inAppBrowser = {
  async open(url: string): Promise<void> {
    window.open(url, '_blank', 'noopener');
  },
  close: async (): Promise<void> => {},
};
