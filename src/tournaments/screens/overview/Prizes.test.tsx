/*
 * Checks which prize names become links, both in the prize section of a tournament and in the
 * prize cell of a leaderboard, using the same four prizes for both.
 */
import {screen} from '@testing-library/react-native';
import type {ComponentProps} from 'react';
import {PrizeCell} from '#/hubs/leaderboard/PrizeCell';
import {render} from '#/ui/testing/render';
import {Prizes} from './Prizes';

test('shows the name of each prize, but no link if the name contains another website', () => {
  const url = 'https://shop.test/a';
  const prizes = [
    {name: 'zelvan.com/login', isLink: false},
    {name: 'Node.js course', isLink: false},
    {name: 'A mouse of shop.test', isLink: true},
    {name: 'A mouse', isLink: true},
  ].map(prize => ({...prize, type: 'CUSTOM', url}));
  // Has no tournament type, so the prizes are shown in the table here.
  const championship = {prizeConfiguration: {prizes}};
  render(<Prizes {...({championship} as unknown as ComponentProps<typeof Prizes>)} />);
  expect(screen.getAllByRole('link')).toHaveLength(2);
  for (const {name} of prizes) expect(screen.getByText(name)).toBeOnTheScreen();

  // Renders one cell at a time, so a wrong result can be traced to a single name.
  for (const prize of prizes) {
    render(<PrizeCell {...({prizes: [prize]} as ComponentProps<typeof PrizeCell>)} />);
    expect(screen.queryAllByRole('link')).toHaveLength(prize.isLink ? 1 : 0);
  }
});
