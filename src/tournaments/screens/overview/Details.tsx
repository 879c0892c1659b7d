/*
 * Renders the section with a tournament's key facts as rows of title, icon and value. The rows are
 * first collected in a table, where each value is either something to show or falsy, and a single
 * loop then renders the ones that have a value. The game comes first and apart from the table,
 * because its icon depends on the game.
 */
import {DateTime} from 'luxon';
import {type IntlShape, useIntl} from 'react-intl';
import {useNow} from '#/core/hooks/useNow';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import {formatStartTime} from '#/l10n/dateTexts';
import {translateSafeMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getTypeIntl} from '#/tournaments/data/championship/constants/formats';
import type {Championship} from '#/tournaments/data/championship/types';
import {MutedText} from '#/tournaments/joining/layout';
import {appIcons} from '#/ui/media/appIcons';
import {GameIcon} from '#/ui/media/GameIcon';
import {gameLibraryIcons, objectIcons} from '#/ui/media/systemIcons';
import {themeProps} from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {AmountWithIcon} from '../sharedComponents';
import {Info, InfoIcon, Section} from './layout';

/**
 * This is a component of its own because it calls hooks. The rows that use it are optional, and
 * calling the hooks conditionally inside `Details` would break React's rule that their order stays
 * the same.
 */
function StartTimeText({time}: {time: number}) {
  return <MutedText>{formatStartTime(DateTime.fromMillis(time), useNow(), useIntl())}</MutedText>;
}

/**
 * Shows only one kind of prize: cash comes before points, and points come before a count of other
 * prizes. It is called as a function and not rendered as a component, because the row is hidden
 * only if the value itself is falsy, and an element is truthy even if it renders nothing.
 */
function renderPrizePool(configuration: Championship['prizeConfiguration'], intl: IntlShape) {
  const {cash, zelvanPoints, prizes} = configuration ?? {};
  // A missing amount becomes `NaN` and an amount of zero stays 0. Both are falsy, so the next kind
  // of prize is tried.
  if (Number(cash))
    return (
      <AmountWithIcon icon={objectIcons.icon_dollar}>
        {intl.formatNumber(Number(cash))}
      </AmountWithIcon>
    );
  if (zelvanPoints) return <AmountWithIcon>{intl.formatNumber(zelvanPoints)}</AmountWithIcon>;
  if (!prizes?.length) return undefined;
  return (
    <AmountWithIcon icon={appIcons.icon_gift}>
      {intl.formatMessage(sharedMessages.xPrizes, {value: prizes.length})}
    </AmountWithIcon>
  );
}

export function Details({championship}: {championship: Championship}) {
  const intl = useIntl();
  const {formatMessage} = intl;
  // `acRequired` has three cases: undefined hides its row, while true and false each show a text.
  // A check-in or start time of 0 hides its row like a missing one.
  const {game, type, acRequired, checkinStart, championshipStart, joinChecks} = championship;
  const gameLabel = useAppSelector(state => selectGameShortLabel(state, {gameId: game}));
  // The team size row shows `elo_mode`, but only if the overview also has an English label.
  const overview = championship.matchConfiguration?.overview;

  // Rows without a value are hidden.
  const rows = [
    ['teamSize', appIcons.icon_team, overview?.label?.en && overview.elo_mode],
    ['format', appIcons.bracket, type && translateSafeMessage({intl, id: getTypeIntl(type)})],
    [
      'antiCheat',
      appIcons.icon_antiCheat,
      acRequired !== undefined &&
        formatMessage(acRequired ? sharedMessages.required : sharedMessages.notRequired),
    ],
    [
      'checkIn',
      appIcons.icon_clock,
      checkinStart && <StartTimeText key="checkIn" time={checkinStart} />,
    ],
    [
      'starts',
      appIcons.icon_calendar,
      championshipStart && <StartTimeText key="start" time={championshipStart} />,
    ],
    [
      'prizePool',
      appIcons.icon_competition,
      renderPrizePool(championship.prizeConfiguration, intl),
    ],
    [
      'membershipType',
      appIcons.icon_premium_badge_mini_black_n_white,
      joinChecks?.memberships?.includes('premium') && formatMessage(sharedMessages.premium),
    ],
  ] as const;

  // The `as const` above keeps each title as a literal type, so it can serve as a key of
  // `sharedMessages` here.
  return (
    <Section title={formatMessage(sharedMessages.details)}>
      {game ? (
        <Info
          title={formatMessage(sharedMessages.game)}
          icon={
            <GameIcon
              gameId={game}
              color={white.mediumEmphasis(themeProps)}
              fallback={<InfoIcon source={gameLibraryIcons.icon_game_library} />}
            />
          }
        >
          {gameLabel}
        </Info>
      ) : null}
      {rows.map(([title, icon, value]) =>
        value ? (
          <Info
            key={title}
            title={formatMessage(sharedMessages[title])}
            icon={<InfoIcon source={icon} />}
          >
            {value}
          </Info>
        ) : null,
      )}
    </Section>
  );
}
