import {getGuid, mergeSearchResults, toPeople} from './people';

test('friends come first and once, a friend without a card is still found, oneself is not', () => {
  const hits = toPeople([{id: 'stranger'}, {guid: 'friend'}, {guid: 'cardless'}, {guid: 'me'}, {}]);
  expect(mergeSearchResults(['friend'], hits, 'me').map(getGuid)).toEqual([
    'friend',
    'stranger',
    'cardless',
  ]);
});
