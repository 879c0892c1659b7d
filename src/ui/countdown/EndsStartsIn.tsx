import {useReducer} from 'react';
import {useIntl} from 'react-intl';
import {isDateInFuture} from '#/core/time/comparisons';
import {parseDate} from '#/core/time/dates';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import {InlineText} from '#/ui/text/InlineText';
import {ExcitingCountdown} from './ExcitingCountdown';

type Props = {
  /** Both dates can be any value that `parseDate` accepts. */
  startDate?: unknown;
  endDate?: unknown;
};

/**
 * Counts down to the start of an event and then to its end. After the end, shows the end date. Must
 * be rendered inside a `Text`.
 */
export function EndsStartsIn({startDate, endDate}: Props) {
  'use no memo'; // Every render reads the current time, which React Compiler would cache.
  const {formatMessage, locale} = useIntl();
  const [, forceUpdate] = useReducer((count: number) => count + 1, 0);

  if (endDate && !isDateInFuture(endDate)) {
    const date = formatDate(parseDate(endDate), 'mediumDate', locale);
    return <InlineText>{formatMessage(sharedMessages.endedOnDate, {date})}</InlineText>;
  }
  const hasNotStarted = !endDate || isDateInFuture(startDate);
  const targetDate = parseDate(hasNotStarted ? startDate : endDate);
  const label = `${formatMessage(hasNotStarted ? sharedMessages.startsIn : sharedMessages.endsIn)} `;
  return (
    <>
      <InlineText>{label}</InlineText>
      <ExcitingCountdown
        endDate={targetDate.toMillis()}
        // A missing date is parsed as the current time, so its countdown ends at once. Rerendering
        // would start and end the countdown again, in an endless loop.
        onFinish={isDateInFuture(targetDate) ? forceUpdate : undefined}
      />
    </>
  );
}
