/*
 * Checks two behaviors of `HubMenu` that depend on timing: whether a share is tracked once the
 * share sheet has closed, and when the follow button can be pressed. The first test replaces
 * `shareLink`, and the second controls both the API response and the clock.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {Analytics} from '#/analytics/tracker/Analytics';
import zelvanApi from '#/core/rest/zelvanApi';
import type {Hub} from '#/hubs/data/hub/types';
import {shareLink} from '#/platform/share';
import {renderInApp} from '../../../tests/renderInApp';
import {HubMenu} from './HubMenu';

jest.mock('#/platform/share');

test('tracks a share only if the share sheet reports an activity', async () => {
  const track = jest.spyOn(Analytics, 'track').mockImplementation();
  renderInApp(<HubMenu hub={{guid: 'h', name: 'Hub'} as Hub} fadeStyle={{}} />);
  const menuButton = screen.getByRole('button', {name: 'More'});
  // Opens the menu again for each share, because sharing closes it.
  const share = async (activity?: string) => {
    jest.mocked(shareLink).mockResolvedValue({isDismissed: false, activity});
    fireEvent.press(menuButton);
    const row = await screen.findByText('Share', {}, {timeout: 5000});
    // The asynchronous `act` lets the promise of `shareLink` settle, so that tracking has had its
    // chance to run before the expectations.
    await act(async () => fireEvent.press(row));
  };
  await share();
  expect(track).not.toHaveBeenCalled();
  await share('com.apple.UIKit.activity.Mail');
  expect(track).toHaveBeenCalledTimes(1);
});

test('disables "Follow" until the response arrives, and for a moment after it has changed to "Unfollow"', async () => {
  jest.useFakeTimers();
  // Does nothing until the adapter receives a request and replaces it. The menu must therefore be
  // rendered, and time must pass, before `respond` is called.
  let respond = () => {};
  zelvanApi.setAdapter(async config => {
    await new Promise<void>(resolve => {
      respond = resolve;
    });
    // The ID equals the hub's `organizerGuid`, so the response applies to the organizer shown in
    // the menu.
    const data = {payload: {id: 'o', following: true, followersCount: 1}};
    return {data, config, status: 200, statusText: '', headers: {}};
  });
  const hub = {guid: 'h', name: 'Hub', organizerGuid: 'o'} as Hub;
  renderInApp(<HubMenu hub={hub} fadeStyle={{}} />);
  const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  fireEvent.press(screen.getByRole('button', {name: 'More'}));
  await wait(1000);
  expect(screen.getByRole('button', {name: 'Follow'})).toBeDisabled();
  respond();
  // One millisecond lets the response through but is too short for the pause after the text
  // change, which the next wait of 1000 ms outlasts.
  await wait(1);
  expect(screen.getByRole('button', {name: 'Unfollow'})).toBeDisabled();
  await wait(1000);
  expect(screen.getByRole('button', {name: 'Unfollow'})).toBeEnabled();
  jest.useRealTimers();
});
