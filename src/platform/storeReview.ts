import * as StoreReview from 'expo-store-review';

/** The store's own form in which players rate the app, shown above it. */
export const storeReview = {
  /** Resolves with whether the system took the request. It may still decide not to show the form. */
  async requestReview(): Promise<boolean> {
    if (!(await StoreReview.isAvailableAsync())) return false;
    await StoreReview.requestReview();
    return true;
  },
};
