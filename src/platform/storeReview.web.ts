import {recordForTests} from './recorder.web';

export const storeReview = {
  async ask(): Promise<boolean> {
    recordForTests('store-reviews', {});
    return true;
  },
};
