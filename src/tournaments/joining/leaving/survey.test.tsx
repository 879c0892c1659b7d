/*
 * Runs the survey provider on fake timers to check when the survey appears, what it reports and
 * when it has to wait. Two buttons stand for leaving a tournament and for opening another dialog.
 * The tests then move the clock past the survey's delay of 2000 ms instead of really waiting.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {UserParticipationChangedEvent} from '#/analytics/events/actions';
import {Analytics} from '#/analytics/tracker/Analytics';
import {IN_MILLISECONDS} from '#/core/time/units';
import {navigationRef} from '#/navigation/navigationService';
import Button from '#/ui/buttons/Button';
import {useModal} from '#/ui/feedback/useModal';
import {renderInApp} from '../../../../tests/renderInApp';
import {
  TournamentLeftSurveyProvider,
  useTournamentLeftSurvey,
} from './TournamentLeftSurveyProvider';

function Buttons() {
  const survey = useTournamentLeftSurvey();
  const modal = useModal();
  return (
    <>
      <Button onPress={() => survey.open('cup')}>Leave</Button>
      <Button
        onPress={() =>
          modal.open({title: 'Other', buttons: <Button onPress={modal.close}>Done</Button>})
        }
      >
        Interrupt
      </Button>
    </>
  );
}

const press = (text: string) => fireEvent.press(screen.getByText(text));
/**
 * Moves the clock before looking for the survey's title, so the waits of successive calls add up.
 */
const isAskedAfter = (ms: number) => {
  act(() => jest.advanceTimersByTime(ms));
  return screen.queryByText('Feedback') !== null;
};

const renderButtons = () =>
  renderInApp(
    <TournamentLeftSurveyProvider>
      <Buttons />
    </TournamentLeftSurveyProvider>,
    {state: {session: {guid: 'me'} as never}},
  );

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('shows the survey after other dialogs, sends the reason, and asks at most once a day', () => {
  const track = jest.spyOn(Analytics, 'track').mockImplementation();
  renderButtons();
  press('Leave');
  expect(isAskedAfter(1500)).toBe(false);
  // This dialog opens 1500 ms into the delay and cancels the timer. Closing it starts the delay
  // from zero, so the survey needs another 2000 ms and not just the remaining 500.
  press('Interrupt');
  expect(isAskedAfter(5000)).toBe(false);
  press('Done');
  expect(isAskedAfter(2000)).toBe(true);

  press('Poor experience');
  press('Send feedback');
  // Comparing the whole list of calls also proves that the answer is sent only once.
  expect(track.mock.calls).toEqual([
    [
      UserParticipationChangedEvent({
        userId: 'me',
        entityId: 'cup',
        action: 'leave',
        reason: 'poorExperience',
      }),
    ],
  ]);

  press('Leave');
  expect(isAskedAfter(2000)).toBe(false);
  // A difference of exactly one day still suppresses the survey. The two waits of 2000 ms, before
  // and after this jump, bring the time since the last survey above that limit.
  jest.setSystemTime(Date.now() + IN_MILLISECONDS.ONE_DAY);
  press('Leave');
  expect(isAskedAfter(2000)).toBe(true);
});

test.each(['MatchCheckin', 'Matchroom'])('doesn’t cover the screen %s', name => {
  const route = {name};
  const listeners: (() => void)[] = [];
  // This replaces the shared navigation reference with the few methods that the test needs. It
  // collects the listeners because changing `route.name` alone notifies nobody, so the test has to
  // call them itself.
  navigationRef.current = {
    getCurrentRoute: () => route,
    addListener: (_: string, listener: () => void) => void listeners.push(listener),
    removeListener() {},
  } as never;
  renderButtons();
  press('Leave');
  expect(isAskedAfter(5000)).toBe(false);
  route.name = 'Home';
  act(() => {
    for (const listener of listeners) listener();
  });
  expect(isAskedAfter(2000)).toBe(true);
  // The reference is shared by the whole module, so clear it before the next case runs.
  navigationRef.current = null;
});
