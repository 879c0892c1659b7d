/*
 * Renders one row for a game on a player's profile, with a badge, a label, the number of matches
 * and the skill level. The component starts no request itself: it reads the store, so the stats
 * appear once something else has loaded them. Pressing the row opens the stats screen unless the
 * caller passes `onPress`.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectMatchCount} from '#/stats/data/userStats/selectors';
import {VerifiedName} from '#/ui/display/VerifiedName';
import {Level} from '#/ui/media/Level';
import ListContent from '#/ui/surfaces/ListContent';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {selectGameSkillLevel} from '#/users/data/user/selectors';
import {GameBadge} from './GameBadge';

const EndSlot = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
`;

type Props = {
  /** The player's ID. */
  id: string;
  gameId: string;
  /**
   * Controls both the match count and the level. The badge, the label and the arrow stay.
   */
  showStats?: boolean;
  /** Replaces the default action, which opens the player's stats. */
  onPress?: () => void;
};

export function ProfileGame({id, gameId, showStats = true, onPress}: Props) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  // The empty string keeps `label` a string while the store has none, both for the title and for
  // the route params in `openStats`.
  const label = useAppSelector(state => selectGameShortLabel(state, {gameId})) ?? '';
  const level = useAppSelector(state => selectGameSkillLevel(state, {userId: id, gameId}));
  // Goes through `Number` before use: a missing count becomes NaN, and `NaN > 0` is false, so the
  // subtitle is left out just as it is for 0.
  const matchCount = useAppSelector(state => selectMatchCount(state, {id, gameId}));
  const openStats = () => navigation.navigate('GameStats', {gameId, label, id});
  return (
    <ListContent
      testID={gameId}
      onPress={onPress ?? openStats}
      leftSlot={<GameBadge gameId={gameId} size={sizing(12)} />}
      middleSlot={
        <>
          <VerifiedName name={label} />
          {showStats && Number(matchCount) > 0 && (
            <Subtitle size="normal">
              {formatMessage(sharedMessages.matchCount, {number: Number(matchCount)})}
            </Subtitle>
          )}
        </>
      }
      rightSlot={
        <EndSlot>
          {showStats && level ? <Level level={level} size={sizing(8)} /> : null}
          <RowArrow />
        </EndSlot>
      }
    />
  );
}
