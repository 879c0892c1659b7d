import * as StoreReview from 'expo-store-review';

/** Asks the player to rate the app. The dialog of the app store appears inside the app. */
export const storeReview = {
  /** Returns whether a review was requested. The system can still decide not to show the dialog. */
  async requestReview(): Promise<boolean> {
    if (!(await StoreReview.isAvailableAsync())) return false;
    await StoreReview.requestReview();
    return true;
  },
};
