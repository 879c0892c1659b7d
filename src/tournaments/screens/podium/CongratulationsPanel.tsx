import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ByChampionship} from '#/tournaments/data/championship/types';
import {EDGE} from '#/ui/loaded/edges';
import Card from '#/ui/surfaces/Card';
import ListContent from '#/ui/surfaces/ListContent';
import TextBlock from '#/ui/text/TextBlock';
import {Arrow} from '../parts';

/** Leads one of the first three of a finished tournament to their card. */
export function CongratulationsPanel({
  championshipId,
  position,
}: ByChampionship & {position: number}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  return (
    <Card elevated>
      <ListContent
        style={{paddingHorizontal: EDGE}}
        middleSlot={
          <TextBlock
            title={formatMessage(sharedMessages.congratulationsPrize)}
            subtitle={formatMessage(sharedMessages.viewProgressSummary)}
          />
        }
        rightSlot={<Arrow />}
        onPress={() => navigation.navigate('EndOfTournament', {championshipId, position})}
      />
    </Card>
  );
}
