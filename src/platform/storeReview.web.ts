import {record} from './recorder.web';

export const storeReview = {
  async ask(): Promise<boolean> {
    record('store-reviews', {});
    return true;
  },
};
