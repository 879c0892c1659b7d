/** Opens pages in a new browser tab, which the app can't close. */
export const inAppBrowser = {
  async open(url: string): Promise<void> {
    window.open(url, '_blank', 'noopener');
  },
  close: async (): Promise<void> => {},
};
