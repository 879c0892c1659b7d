/** Opens pages in a new browser tab, which the app can't close. */
export const inAppBrowser = {
  async open(url: string | Promise<string>): Promise<void> {
    if (typeof url === 'string') {
      window.open(url, '_blank', 'noopener');
      return;
    }
    // Safari blocks windows that open after a request, so open an empty window now. With "noopener",
    // the app couldn't load the page there. Remove `opener` instead, so that the page can't control
    // the app.
    const newWindow = window.open('', '_blank');
    if (newWindow) newWindow.opener = null;
    try {
      const pageUrl = await url;
      newWindow?.location.replace(pageUrl);
    } catch (error) {
      newWindow?.close();
      throw error;
    }
  },
  close: async (): Promise<void> => {},
};
