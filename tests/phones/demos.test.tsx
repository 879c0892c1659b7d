import {storybookDemos} from '#/devtools/storybookDemos';
import {findRouteFaults} from './app';

test.each(Object.keys(storybookDemos))('demo:%s', async screen => {
  expect(await findRouteFaults('Storybook', {params: () => ({screen})})).toEqual([]);
});
