import {useReducer} from 'react';
import {useIntl} from 'react-intl';
import {isDateInFuture} from '#/core/time/comparisons';
import {parseDate} from '#/core/time/dates';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import {InlineText} from '#/ui/text/InlineText';
import {ExcitingCountdown} from './ExcitingCountdown';

type Props = {
  /** Anything that `parseDate` reads, as `endDate`. */
  startDate?: unknown;
  endDate?: unknown;
};

/** Within a text: when something starts, then when it ends, then when it ended. */
export function EndsStartsIn({startDate, endDate}: Props) {
  'use no memo'; // The clock is read at every redraw; the compiler would keep the first reading.
  const {formatMessage, locale} = useIntl();
  const [, forceUpdate] = useReducer((turns: number) => turns + 1, 0);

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
        // A start that is missing is now, and another now at every redraw.
        onFinish={isDateInFuture(targetDate) ? forceUpdate : undefined}
      />
    </>
  );
}
