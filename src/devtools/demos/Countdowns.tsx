/*
 * Shows the countdown components side by side with different durations and formats. All their
 * dates are offsets from a single moment, taken when the screen mounts, so they stay consistent
 * with each other.
 */
import {useState} from 'react';
import {ScrollView} from 'react-native';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';
import {CountDown} from '#/ui/countdown/CountDown';
import {EndsStartsIn} from '#/ui/countdown/EndsStartsIn';
import {ExcitingCountdown} from '#/ui/countdown/ExcitingCountdown';
import Text from '#/ui/text/Text';
import {Section} from '../Section';

const {ONE_SECOND, ONE_MINUTE, ONE_HOUR, ONE_DAY} = IN_MILLISECONDS;

/**
 * These are also the React keys of the rows, so no duration may occur twice.
 */
const DURATIONS = [5 * ONE_MINUTE, 3 * ONE_HOUR, 12 * ONE_DAY, 90 * ONE_DAY];

export default function Countdowns() {
  // Passing the function itself makes React call it for the initial state only. Reading the clock
  // at each render would push the end dates forward whenever the screen renders again.
  const [now] = useState(clientTimeNow);
  return (
    <ScrollView>
      <Section caption="ExcitingCountdown, compact on the right">
        {DURATIONS.map(ms => (
          <Text key={ms}>
            <ExcitingCountdown endDate={now + ms} />
            {'   '}
            <ExcitingCountdown endDate={now + ms} type="compact" />
          </Text>
        ))}
      </Section>
      <Section caption="EndsStartsIn: starts, then ends, and has ended after 20 seconds">
        <Text>
          <EndsStartsIn startDate={now + 10 * ONE_SECOND} endDate={now + 20 * ONE_SECOND} />
        </Text>
      </Section>
      <Section caption="CountDown with a format">
        <Text size="large">
          <CountDown endTime={now + ONE_HOUR} format="mm:ss" />
        </Text>
      </Section>
    </ScrollView>
  );
}
