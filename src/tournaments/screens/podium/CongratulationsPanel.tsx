/*
 * Shows a card with congratulations that opens the result screen when pressed.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Card from '#/ui/surfaces/Card';
import ListContent from '#/ui/surfaces/ListContent';
import TextBlock from '#/ui/text/TextBlock';
import {RowChevron} from '../sharedComponents';

/** Congratulates players who finished among the first three, and links to their result card. */
export function CongratulationsPanel({
  championshipId,
  position,
}: WithChampionshipId & {position: number}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  // The position isn't checked here, so the caller has to render this panel only for the first
  // three places. The value is passed on unchanged, and the result screen uses it both for the
  // heading and to find the prize.
  return (
    <Card elevated>
      <ListContent
        style={{paddingHorizontal: SCREEN_PADDING}}
        middleSlot={
          <TextBlock
            title={formatMessage(sharedMessages.congratulationsPrize)}
            subtitle={formatMessage(sharedMessages.viewProgressSummary)}
          />
        }
        rightSlot={<RowChevron />}
        onPress={() => navigation.navigate('EndOfTournament', {championshipId, position})}
      />
    </Card>
  );
}
