/*
 * Checks which subject React Native's `Share` passes to the native share sheet on iOS, with and
 * without a title.
 */
import {NativeModules} from 'react-native';
import {shareLink} from './share';

test('iPhones receive the title of a link, because it becomes the subject of an email', async () => {
  // Calls `onSuccess` at once, because the promise of `shareLink` would otherwise never resolve.
  const showShareSheet = jest.fn((_options, _onError, onSuccess) => onSuccess(true, 'Mail'));
  NativeModules.ActionSheetManager = {showShareActionSheetWithOptions: showShareSheet};
  const url = 'https://zelvan.test/hub';
  expect(await shareLink(url, 'Ember Nights')).toEqual({isDismissed: false, activity: 'Mail'});
  await shareLink(url);
  expect(showShareSheet.mock.calls.map(([{subject}]) => subject)).toEqual([
    'Ember Nights',
    undefined,
  ]);
});
