import {fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import type {ScreenProps} from '#/navigation/routes/params';
import {renderInApp} from '../../../../tests/renderInApp';
import {JoinScreeningStep} from './JoinScreeningStepScreen';

test('toggles the checkbox when the text beside it is pressed', () => {
  const step = {id: 'conduct', text: {title: 'Conduct', consent: {message: 'I will behave'}}};
  const route = {params: {championshipId: 'c', step}} as ScreenProps<'JoinScreeningStep'>['route'];
  renderInApp(<JoinScreeningStep route={route} />, {
    state: {
      session: {guid: 'me'},
      championship: {entities: {c: {id: 'c', screening: {id: 's'}}}, requests: {}},
    } as unknown as Partial<RootState>,
  });
  expect(screen.getByRole('checkbox')).not.toBeChecked();
  fireEvent.press(screen.getByText('I will behave'));
  expect(screen.getByRole('checkbox')).toBeChecked();
});
