import {storybookDemos} from '#/devtools/storybookDemos';
import {faultsOf} from './app';

test.each(Object.keys(storybookDemos))('demo:%s', async screen => {
  expect(await faultsOf('Storybook', {params: () => ({screen})})).toEqual([]);
});
