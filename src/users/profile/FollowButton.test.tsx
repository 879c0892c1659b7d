/*
 * Checks that a 404 for the follow state counts as not following, while a 403 offers a retry.
 */
import {screen} from '@testing-library/react-native';
import {AxiosError} from 'axios';
import zelvanApi from '#/core/rest/zelvanApi';
import {renderInApp} from '../../../tests/renderInApp';
import {FollowButton} from './FollowButton';

test.each([
  [404, 'Follow'],
  [403, 'Retry'],
])('after a response with status %i, shows "%s"', async (status, text) => {
  zelvanApi.setAdapter(async config => {
    const response = {status, data: {}, statusText: '', headers: {}, config};
    // Has to throw, because axios doesn't check the status of a response that a custom adapter
    // returns.
    throw new AxiosError('', '', config, {}, response);
  });
  renderInApp(<FollowButton id="you" isPlaceholder={false} />);
  expect(await screen.findByText(text)).toBeOnTheScreen();
});
