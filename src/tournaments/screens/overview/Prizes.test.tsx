import {screen} from '@testing-library/react-native';
import type {ComponentProps} from 'react';
import {PrizeCell} from '#/hubs/leaderboard/PrizeCell';
import {render} from '#/ui/testing/render';
import {Prizes} from './Prizes';

test('no prize shows the address of one site and opens another', () => {
  const url = 'https://evil.test/a';
  const prizes = ['zelvan.com/login', 'A mouse'].map(name => ({type: 'CUSTOM', name, url}));
  const championship = {prizeConfiguration: {prizes}};
  render(<Prizes {...({championship} as unknown as ComponentProps<typeof Prizes>)} />);
  expect(screen.getAllByRole('link')).toHaveLength(2);
  expect(screen.queryByText(/zelvan/)).toBeNull();
  expect(screen.getByText(url)).toBeOnTheScreen();

  for (const [place, count] of [0, 1].entries()) {
    const cell = {prizes: [prizes[place]]} as ComponentProps<typeof PrizeCell>;
    render(<PrizeCell {...cell} />);
    expect(screen.queryAllByRole('link')).toHaveLength(count);
  }
});
