/*
 * Checks how `toPeople` and `mergeSearchResults` together turn raw search records into one list.
 */
import {getGuid, mergeSearchResults, toPeople} from './people';

test('lists friends first and only once, keeps friends without a vCard, and hides the current user', () => {
  // The last record has no ID at all, so `toPeople` drops it.
  const hits = toPeople([{id: 'stranger'}, {guid: 'friend'}, {guid: 'cardless'}, {guid: 'me'}, {}]);
  expect(mergeSearchResults(['friend'], hits, 'me').map(getGuid)).toEqual([
    'friend',
    'stranger',
    'cardless',
  ]);
});
