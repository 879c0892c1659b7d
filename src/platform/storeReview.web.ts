/*
 * Records each review request for tests and always reports it as made.
 */
import {recordForTests} from './recorder.web';

export const storeReview = {
  async requestReview(): Promise<boolean> {
    recordForTests('store-reviews', {});
    return true;
  },
};
