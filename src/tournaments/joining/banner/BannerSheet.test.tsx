import {renderHook} from '@testing-library/react-native';
import type {ReactNode} from 'react';
import {useBannerSheet} from './BannerSheet';
import {TeamBannerContext, useTeamBanner} from './context';

function WithPlayersSheet({children}: {children: ReactNode}) {
  return (
    <TeamBannerContext value={{...useTeamBanner(), currentBottomSheet: 'selectPlayers'}}>
      {children}
    </TeamBannerContext>
  );
}

test('a sheet that a push has taken away does not count as swiped away', () => {
  const onDismiss = jest.fn();
  const {result, unmount} = renderHook(() => useBannerSheet('selectPlayers', onDismiss), {
    wrapper: WithPlayersSheet,
  });
  result.current.onClose();
  expect(onDismiss).toHaveBeenCalledTimes(1);
  unmount();
  result.current.onClose();
  expect(onDismiss).toHaveBeenCalledTimes(1);
});
