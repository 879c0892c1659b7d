import {useTournamentLeftSurvey} from '#/tournaments/joining/leaving/TournamentLeftSurveyProvider';
import Button from '#/ui/buttons/Button';
import {Section} from '../Section';

export default function TournamentLeftFeedback() {
  const {open} = useTournamentLeftSurvey();
  return (
    <Section caption="Survey">
      {/* Use a new ID for each press, because the survey opens only once a day per tournament. */}
      <Button variant="filled" onPress={() => open(new Date().toISOString())}>
        Open Tournament Left Survey
      </Button>
    </Section>
  );
}
