import * as StoreReview from 'expo-store-review';

/** The app store's dialog for rating the app, which is shown inside the app. */
export const storeReview = {
  /** Returns whether a review was requested. The system may still decide not to show the dialog. */
  async requestReview(): Promise<boolean> {
    if (!(await StoreReview.isAvailableAsync())) return false;
    await StoreReview.requestReview();
    return true;
  },
};
