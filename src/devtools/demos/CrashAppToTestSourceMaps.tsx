/*
 * Offers one button each for a native crash, an uncaught JS error and an error that is only
 * logged.
 */
import logger from '#/core/log/logger';
import {crashReporter} from '#/platform/crashReporter';
import Button from '#/ui/buttons/Button';
import {Section} from '../Section';

/**
 * The error is thrown in a press handler, not during rendering, so React error boundaries don't
 * catch it.
 */
function crashScript() {
  throw new Error('Test JS Error');
}

export default function CrashAppToTestSourceMaps() {
  return (
    <Section caption="Crash reports">
      <Button onPress={crashReporter.crashNatively}>Test native crash</Button>
      <Button onPress={crashScript}>Test JS crash</Button>
      <Button onPress={() => logger.error('Test warn error using logger')}>Test Logger</Button>
    </Section>
  );
}
