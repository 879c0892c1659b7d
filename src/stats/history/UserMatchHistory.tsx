import {useIntl} from 'react-intl';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {openMatchroom} from '#/navigation/openMatch';
import {
  selectMatchTitle,
  selectUserKills,
  selectUserPlacement,
  selectWinLoss,
} from '#/stats/data/history/selectors';
import type {MatchHistory} from '#/stats/data/types';
import {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {premium} from '#/ui/theme/tokens';
import {MatchCard, useModeOverline} from './MatchCard';

const WonText = styled(Subtitle)`
  color: ${premium.enabled};
`;

interface HistoryItem {
  match: MatchHistory;
  /** The user whose match history is shown. */
  userId: string;
  /** The games by which the list was filtered, if any. */
  gameIds?: readonly string[];
}

/** Returns the content of a match's card and the handler that opens the match room. */
export function useUserMatchHistoryItem({match, userId, gameIds}: HistoryItem) {
  const args = {userId, matchId: match.matchId, gameIds};
  const title = useAppSelector(state => selectMatchTitle(state, args));
  const winLoss = useAppSelector(state => selectWinLoss(state, args));
  const placement = useAppSelector(state => selectUserPlacement(state, args));
  const kills = useAppSelector(state => selectUserKills(state, args));
  const overline = useModeOverline(match);
  return {
    title,
    winLoss,
    placement,
    kills,
    overline,
    isFinished: match.state === 'finished',
    onPress: () => openMatchroom(match.matchId, userId),
  };
}

/** A match in a user's history. Pressing the card opens the match room. */
export function UserMatchHistory({
  hasOverline = true,
  ...item
}: HistoryItem & {hasOverline?: boolean}) {
  const {formatMessage} = useIntl();
  const {title, winLoss, placement, kills, overline, isFinished, onPress} =
    useUserMatchHistoryItem(item);

  const renderResult = () => {
    if (!isFinished || !winLoss) return undefined;
    if (winLoss === 'W') return <WonText>{formatMessage(sharedMessages.win)}</WonText>;
    if (winLoss === 'L') return formatMessage(sharedMessages.loss);
    // In free-for-all matches, `winLoss` is "NotApplicable". Show the placement instead.
    const placementText = placement == null ? '' : `#${placement}`;
    return `${placementText} ${kills ? formatMessage(sharedMessages.xKills, {value: kills}) : ''}`.trim();
  };
  return (
    <MatchCard
      overline={hasOverline && item.match.gameModeLabel ? overline : undefined}
      title={title}
      subtitle={renderResult()}
      onPress={onPress}
    />
  );
}
