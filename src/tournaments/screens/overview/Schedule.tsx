/*
 * Shows the start times of a tournament's rounds in an accordion. Double elimination tournaments
 * get one list per bracket that has a schedule, while others get a single list. The dates are
 * already part of the championship, but the match settings behind the "Best of" labels are
 * requested when the user opens the accordion. They then reach the lists through props shared by
 * all of them.
 */
import {Fragment} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Championship, Schedule as Rounds} from '#/tournaments/data/championship/types';
import {findBrackets} from '#/tournaments/data/rounds/brackets';
import {useDispatchableGetAllChampionshipRoundConfigurations} from '#/tournaments/data/rounds/hooks';
import {getBestOfByRound, sortChampionshipSchedule} from '#/tournaments/data/rounds/schedule';
import type {RoundConfiguration} from '#/tournaments/data/rounds/types';
import {Row} from '#/tournaments/joining/layout';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {appIcons} from '#/ui/media/appIcons';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import Accordion from '#/ui/states/Accordion';
import Heading from '#/ui/text/Heading';
import Overline from '#/ui/text/Overline';
import Text from '#/ui/text/Text';
import {sizing} from '#/ui/theme/tokens';
import {InfoIcon} from './layout';

type RoundsListProps = {
  championship: Championship;
  schedule?: Rounds | null;
  group?: number;
  /** The match settings of each round. No "Best of" label is shown until they have loaded. */
  configurations?: RoundConfiguration[];
};

function RoundsList({championship, schedule, group, configurations}: RoundsListProps) {
  const {formatMessage, locale} = useIntl();

  // Round numbers serve as keys, so they must be unique within one list. A round without a date is
  // still listed, with the "as soon as possible" text in place of the time.
  return sortChampionshipSchedule(schedule).map(({roundNumber, date}) => {
    // Stays undefined until the settings have arrived, and the label is then left out. The group
    // tells apart rounds that have the same number in different brackets. It is undefined for a
    // tournament with a single list.
    const bestOf =
      configurations &&
      getBestOfByRound({roundNumber, group}, configurations, championship.matchConfiguration);
    return (
      <Row key={roundNumber} style={{gap: sizing(4)}}>
        <InfoIcon source={appIcons.icon_calendar} />
        <View style={{flex: 1}}>
          <Overline>
            {formatMessage(sharedMessages.roundX, {number: roundNumber})}
            {bestOf && ` · ${bestOf}`}
          </Overline>
          <Text weight="bold">
            {date
              ? formatDate(date, 'paddedDayOfYearAndTime', locale)
              : formatMessage(sharedMessages.asap)}
          </Text>
        </View>
      </Row>
    );
  });
}

export function Schedule({championship}: {championship: Championship}) {
  const {formatMessage, locale} = useIntl();
  const {
    data: configurations,
    isLoading,
    dispatchRequest: loadConfigurations,
  } = useDispatchableGetAllChampionshipRoundConfigurations();
  const {id, type, groups, schedule, championshipStart: start} = championship;
  // Brackets without a schedule are dropped here, so no heading appears above an empty list. If
  // none remain, the schedule of the championship itself is used.
  const brackets =
    type === 'doubleElimination' ? findBrackets(groups).filter(bracket => bracket.schedule) : [];
  // Has to come after the hook calls above, because React needs the same hooks in the same order
  // on each render.
  if (!schedule && !brackets.length) return null;

  const sharedProps = {championship, configurations};
  // Brackets take precedence over the championship's own schedule if both exist. A bracket's name
  // is both the key of its list and the key of its heading in sharedMessages, so a new bracket
  // name needs a message too.
  const rounds = brackets.length ? (
    brackets.map(({name, number, schedule}) => (
      <Fragment key={name}>
        <Heading size={6}>{formatMessage(sharedMessages[name])}</Heading>
        <RoundsList {...sharedProps} schedule={schedule} group={number} />
      </Fragment>
    ))
  ) : (
    <RoundsList {...sharedProps} schedule={schedule} />
  );

  // The request is sent on opening, not on closing. While it is loading, a progress indicator
  // replaces the rounds, including their dates.
  return (
    <Accordion
      style={{marginTop: sizing(2), paddingBottom: 0}}
      title={formatMessage(sharedMessages.schedule)}
      description={
        start
          ? `${formatMessage(sharedMessages.starts)}: ${formatDate(start, 'paddedDayOfYearAndTime', locale)}`
          : undefined
      }
      onPress={isOpen => isOpen && loadConfigurations({championshipId: id})}
    >
      <View style={{gap: SCREEN_PADDING, paddingTop: sizing(2)}}>
        {isLoading ? <ProgressIndicator /> : rounds}
      </View>
    </Accordion>
  );
}
