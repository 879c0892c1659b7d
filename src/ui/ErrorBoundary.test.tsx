import {render, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {ErrorBoundary} from './ErrorBoundary';

function Failing(): never {
  throw new Error('Too much');
}

test('a row that fails is apologised for, and the others stay', () => {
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
  expect(screen.getByText('Whoops!')).toHaveStyle({fontSize: 16});
  expect(screen.getByText("This chat can't be shown")).toBeOnTheScreen();
  expect(screen.getByText('Another chat')).toBeOnTheScreen();
  log.mockRestore();
});
