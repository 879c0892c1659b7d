/*
 * Tests the screen for one step and the list of steps, with API answers made up on the spot. The
 * list tests change the organizer's steps between requests: once while the screen is closed and
 * once while it is open, where only a refused finish reveals the new step.
 */
import {fireEvent, screen} from '@testing-library/react-native';
import {AxiosError} from 'axios';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import type {ScreenProps} from '#/navigation/routes/params';
import {renderInApp} from '../../../../tests/renderInApp';
import {JoinScreeningStep} from './JoinScreeningStepScreen';
import {JoinScreeningSteps} from './JoinScreeningStepsScreen';

/**
 * The championship is already in the store and names screening "s", but no steps or progress are
 * loaded.
 */
const state = {
  session: {guid: 'me'},
  championship: {entities: {c: {id: 'c', screening: {id: 's'}}}, requests: {}},
} as unknown as Partial<RootState>;

test('toggles the checkbox when the text beside it is pressed', () => {
  const step = {id: 'conduct', text: {title: 'Conduct', consent: {message: 'I will behave'}}};
  const route = {params: {championshipId: 'c', step}} as ScreenProps<'JoinScreeningStep'>['route'];
  renderInApp(<JoinScreeningStep route={route} />, {state});
  expect(screen.getByRole('checkbox')).not.toBeChecked();
  // Presses the text rather than the checkbox, since the two are separate touch targets that share
  // one toggle.
  fireEvent.press(screen.getByText('I will behave'));
  expect(screen.getByRole('checkbox')).toBeChecked();
});

test('shows a step that was added after the steps were loaded', async () => {
  const titles = ['Conduct'];
  const route = {params: {championshipId: 'c'}} as ScreenProps<'JoinScreeningSteps'>['route'];
  zelvanApi.setAdapter(async config => {
    // Built anew from the titles on each request, so a title pushed later shows up in the next
    // answer.
    const steps = titles.map(title => ({id: title, text: {title}}));
    const payload = {id: 's', screening_id: 's', user_id: 'me', completed: false, steps};
    return {data: {payload}, status: 200, statusText: '', headers: {}, config};
  });
  const {store} = renderInApp(<JoinScreeningSteps route={route} />, {state});
  expect(await screen.findByText('Conduct')).toBeOnTheScreen();
  screen.unmount();
  titles.push('Fair play');
  // Starts from the first app's state, so the old steps are already stored and the new one can
  // only come from a refetch.
  renderInApp(<JoinScreeningSteps route={route} />, {state: store.getState()});
  expect(await screen.findByText('Fair play')).toBeOnTheScreen();
});

test('shows a step that was added while the steps were open once the server refuses to finish', async () => {
  const steps = [{id: 'conduct', text: {title: 'Conduct'}}];
  const route = {params: {championshipId: 'c'}} as ScreenProps<'JoinScreeningSteps'>['route'];
  zelvanApi.setAdapter(async config => {
    const response = {data: {}, status: 400, statusText: '', headers: {}, config};
    // Only finishing sends a patch here, and it fails with status 400; the other requests succeed.
    if (config.method === 'patch') throw new AxiosError('', '', config, {}, response);
    // The one known step is complete, which enables the Finish button at first.
    const progress = {screening_id: 's', user_id: 'me', steps: [{id: 'conduct', completed: true}]};
    // Copies the array, so pushing a step below does not alter what the app has already received.
    const payload = config.url?.endsWith('progress') ? progress : {id: 's', steps: [...steps]};
    return {...response, data: {payload}, status: 200};
  });
  renderInApp(<JoinScreeningSteps route={route} />, {state});
  await screen.findByText('Conduct');
  steps.push({id: 'fairPlay', text: {title: 'Fair play'}});
  fireEvent.press(screen.getByText('Finish'));
  expect(await screen.findByText('Fair play')).toBeOnTheScreen();
  // The new step has no progress, so the required steps are no longer all complete.
  expect(screen.getByRole('button', {name: 'Finish'})).toBeDisabled();
});
