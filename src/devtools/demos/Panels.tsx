/*
 * Shows the variants of `Panel`, followed by the e-mail verification panel. The first two have an
 * action, while the warning and the error are shown without one.
 */
import {ScrollView} from 'react-native';
import Panel from '#/ui/surfaces/Panel';
import {EmailVerificationPanel} from '#/verification/EmailVerificationPanel';
import {Section} from '../Section';

/**
 * Lets a panel have an action that does nothing when pressed.
 */
const doNothing = () => {};

/**
 * The first panel passes no `variant` and so shows what `Panel` does by default.
 * `EmailVerificationPanel` gets no props, so its content doesn't depend on this screen.
 */
export default function Panels() {
  return (
    <ScrollView>
      <Section caption="Default">
        <Panel
          title="Default"
          subtitle="subtitle"
          buttonVariant="filled"
          onActionPress={doNothing}
        />
      </Section>
      <Section caption="Success">
        <Panel
          title="Success"
          subtitle="subtitle"
          variant="success"
          compact
          buttonVariant="filled"
          onActionPress={doNothing}
        />
      </Section>
      <Section caption="Warning">
        <Panel title="Warning" subtitle="subtitle" variant="warning" />
      </Section>
      <Section caption="Error">
        <Panel title="Error" subtitle="subtitle" variant="error" />
      </Section>
      <Section caption="E-mail verification">
        <EmailVerificationPanel />
      </Section>
    </ScrollView>
  );
}
