/*
 * Opens the Storybook route once for every demo and expects no faults there.
 */
import {storybookDemos} from '#/devtools/storybookDemos';
import {findRouteFaults} from './app';

test.each(Object.keys(storybookDemos))('renders the demo %s without faults', async screen => {
  expect(await findRouteFaults('Storybook', {params: () => ({screen})})).toEqual([]);
});
