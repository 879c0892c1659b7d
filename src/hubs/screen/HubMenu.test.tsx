import {act, fireEvent, screen} from '@testing-library/react-native';
import {Analytics} from '#/analytics/tracker/Analytics';
import type {Hub} from '#/hubs/data/hub/types';
import {shareLink} from '#/platform/share';
import {renderInApp} from '../../../tests/renderInApp';
import {HubMenu} from './HubMenu';

jest.mock('#/platform/share');

test('tracks a share only if the share sheet reports an activity', async () => {
  const track = jest.spyOn(Analytics, 'track').mockImplementation();
  renderInApp(<HubMenu hub={{guid: 'h', name: 'Hub'} as Hub} fadeStyle={{}} />);
  const menuButton = screen.getByRole('button', {name: 'More'});
  const share = async (activity?: string) => {
    jest.mocked(shareLink).mockResolvedValue({isDismissed: false, activity});
    fireEvent.press(menuButton);
    const row = await screen.findByText('Share', {}, {timeout: 5000});
    await act(async () => fireEvent.press(row));
  };
  await share();
  expect(track).not.toHaveBeenCalled();
  await share('com.apple.UIKit.activity.Mail');
  expect(track).toHaveBeenCalledTimes(1);
});
