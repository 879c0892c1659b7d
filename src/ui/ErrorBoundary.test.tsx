/*
 * Checks that a boundary contains a child's error, using two sibling boundaries of which one
 * fails.
 */
import {render, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {ErrorBoundary} from './ErrorBoundary';

function Failing(): never {
  throw new Error('Rendering failed');
}

test('replaces a row that throws with an error message and keeps the other rows', () => {
  // React reports caught render errors through `console.error`, so it is muted until the end of
  // the test.
  const log = jest.spyOn(console, 'error').mockImplementation();
  render(
    <>
      <ErrorBoundary inline message="This chat can't be shown">
        <Failing />
      </ErrorBoundary>
      <ErrorBoundary>
        <Text>Another chat</Text>
      </ErrorBoundary>
    </>,
  );
  // 16 is the inline title size; without `inline` it would be 32.
  expect(screen.getByText('Whoops!')).toHaveStyle({fontSize: 16});
  expect(screen.getByText("This chat can't be shown")).toBeOnTheScreen();
  expect(screen.getByText('Another chat')).toBeOnTheScreen();
  log.mockRestore();
});
