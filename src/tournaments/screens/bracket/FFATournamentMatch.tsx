/*
 * Renders one free-for-all match as a card with at most three ranking rows. It receives a match
 * already paired with its standing, reads the user's own ranking from the store, and lets the
 * helpers in `standings` choose the rows. Pressing the card opens the modal with the full
 * rankings, with params taken from both the match and its leaderboard.
 */
import {useNavigation} from '@react-navigation/native';
import {Fragment, useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {parseDate} from '#/core/time/dates';
import type {RankingsPage} from '#/hubs/data/leaderboards/types';
import {makeSelectUserLeaderboardRanking} from '#/hubs/data/userRankings/selectors';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import {GROUP_STATES, isMatchStateIn} from '#/matchmaking/data/match/constants';
import type {RoundMatch} from '#/tournaments/data/rounds/types';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Card from '#/ui/surfaces/Card';
import CardActionArea from '#/ui/surfaces/CardActionArea';
import Divider from '#/ui/surfaces/Divider';
import Overline from '#/ui/text/Overline';
import {themeProps} from '#/ui/theme/styled';
import {primary} from '#/ui/theme/tokens';
import {PaddedRow, RankingLine} from './RankingLine';
import {chooseTopRows, findOwnRow} from './standings';

/**
 * Maps match states to keys of `sharedMessages`. A state added here must also be added to the
 * condition in `StatusLabel`, which narrows the type to these keys.
 */
const STATUS_MESSAGES = {CANCELLED: 'cancelled', ABORTED: 'aborted', PAUSED: 'onHold'} as const;

/** Shows when a match takes place, or that it is ongoing, on hold or canceled. */
function StatusLabel({origin: {state, schedule}}: {origin: NonNullable<RoundMatch['origin']>}) {
  const {formatMessage, locale} = useIntl();
  // A scheduled match without a date gets no label at all.
  if (state === 'SCHEDULED')
    return schedule ? (
      <Overline>{formatDate(parseDate(schedule), 'dayAndTime', locale)}</Overline>
    ) : null;
  if (state === 'CANCELLED' || state === 'ABORTED' || state === 'PAUSED')
    return <Overline>{formatMessage(sharedMessages[STATUS_MESSAGES[state]])}</Overline>;
  // The states handled above have returned by now. Of the rest, only those in the live group count
  // as ongoing.
  if (!isMatchStateIn(GROUP_STATES.LIVE_STATES, state)) return null;
  return (
    <Overline style={{color: primary.enabled(themeProps)}}>
      {formatMessage(sharedMessages.ongoing)}
    </Overline>
  );
}

type Props = {match: RoundMatch; standing: RankingsPage};

export function FFATournamentMatch({
  match: {origin, bracketPlacement = 0, totalFactions = 0},
  standing: {leaderboard, rankings},
}: Props) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const userId = useAppSelector(selectCurrentUserId);
  // React calls the factory once, on the first render, so each card keeps its own selector for as
  // long as it is mounted.
  const [selectUserRanking] = useState(makeSelectUserLeaderboardRanking);
  const ownRanking = useAppSelector(state =>
    leaderboard ? selectUserRanking(state, {leaderboardId: leaderboard.id}) : undefined,
  );
  // This return must stay below the hooks, because React needs the same hooks to run on every
  // render.
  if (!leaderboard || !rankings) return null;

  // Without an `origin` there is no match id to pass on, so this is not a function and the card
  // gets no press handler.
  const openRankings =
    origin &&
    (() =>
      navigation.navigate('Modal', {
        screen: 'FFAMatchRankings',
        params: {
          championshipId: leaderboard.entity_id ?? '',
          group: leaderboard.group ?? 1,
          round: leaderboard.round ?? 1,
          placement: bracketPlacement,
          matchId: origin.id,
        },
      }));
  const ownRow = findOwnRow(rankings, userId, ownRanking);

  // If the user is seventh of ten, the card shows rows 1, 2 and 7, with the name in row 7 colored.
  // For the last line, a ternary is used because `&&` would render a `delimiter` of 0 outside a
  // text element, which React Native rejects.
  return (
    <Card elevated style={{marginHorizontal: SCREEN_PADDING, marginBottom: SCREEN_PADDING}}>
      <CardActionArea onPress={openRankings ?? undefined}>
        <PaddedRow style={{justifyContent: 'space-between', flexWrap: 'wrap'}}>
          <Overline>
            {formatMessage(sharedMessages.matchX, {matchNumber: bracketPlacement})}
          </Overline>
          {origin && <StatusLabel origin={origin} />}
        </PaddedRow>
        {chooseTopRows(rankings, ownRow).map(ranking => (
          <Fragment key={ranking.id}>
            <Divider />
            <RankingLine
              ranking={ranking}
              color={ranking.id === ownRow?.id ? primary.enabled(themeProps) : undefined}
            />
          </Fragment>
        ))}
        {/* Finals and leagues have no `delimiter`, because no player advances from them. */}
        {leaderboard.delimiter ? (
          <PaddedRow>
            <Overline>
              {formatMessage(sharedMessages.XofNumAdvanced, {
                x: leaderboard.delimiter,
                number: totalFactions,
              })}
            </Overline>
          </PaddedRow>
        ) : null}
      </CardActionArea>
    </Card>
  );
}
