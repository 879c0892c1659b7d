/*
 * Renders both kinds of scrolling content with the props from `useEntityScroll` and checks that
 * the top safe area inset reaches their refresh control.
 */
import {screen} from '@testing-library/react-native';
import {type ComponentType, createElement} from 'react';
import {SafeAreaInsetsContext} from 'react-native-safe-area-context';
import {AsyncList} from '#/ui/async/AsyncList';
import {AsyncScrollView} from '#/ui/async/AsyncScrollView';
import {render} from '#/ui/testing/render';
import {useEntityScroll} from './EntityPage';

const request = {isLoading: false, revalidate: () => undefined};

test.each<[string, ComponentType<never>]>([
  ['list', AsyncList],
  ['page', AsyncScrollView],
])('shows the refresh spinner of a %s below the status bar', (_, Loaded) => {
  function Page() {
    // `as` is left out, so that both components get the same props without the animated list.
    const {as: _list, ...props} = useEntityScroll().listProps;
    return createElement(Loaded, {...props, request, data: []} as never);
  }
  render(
    <SafeAreaInsetsContext value={{top: 59, bottom: 34, left: 0, right: 0}}>
      <Page />
    </SafeAreaInsetsContext>,
  );
  // 59 is the top inset provided above.
  expect(screen.UNSAFE_getByProps({refreshing: false}).props.progressViewOffset).toBe(59);
});
