import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useGetCampaignsWithMetadata} from '#/missions/data/campaigns/hooks';
import {CampaignStatus} from '#/missions/data/campaigns/types';
import {AsyncList} from '#/ui/async/AsyncList';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {MissionsItem} from './MissionsItem';

/**
 * Shows the finished campaigns of all games. Current campaigns are shown on the page of their game
 * instead.
 */
export function MissionsScreen() {
  const {formatMessage} = useIntl();
  const campaigns = useGetCampaignsWithMetadata({status: CampaignStatus.Finished});
  return (
    <AsyncList
      request={{...campaigns, hasMoreResults: false}}
      data={campaigns.data}
      keyExtractor={({id}) => id}
      renderItem={({item}) => <MissionsItem campaign={item} showGame />}
      rowInset={SCREEN_PADDING}
      empty={{title: formatMessage(sharedMessages.youHaveNoMissionsAvailable)}}
    />
  );
}
