import {useTournamentLeftSurvey} from '#/tournaments/joining/leaving/TournamentLeftSurveyProvider';
import Button from '#/ui/buttons/Button';
import {Section} from '../Section';

export default function TournamentLeftFeedback() {
  const {open} = useTournamentLeftSurvey();
  return (
    <Section caption="Survey">
      {/* A new id at every press, or it would be asked once a day. */}
      <Button variant="filled" onPress={() => open(new Date().toISOString())}>
        Open Tournament Left Survey
      </Button>
    </Section>
  );
}
