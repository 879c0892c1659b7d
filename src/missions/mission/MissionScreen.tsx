import {useState} from 'react';
import {useIntl} from 'react-intl';
import {need} from '#/core/requests/requestArgsHooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useGetCampaign} from '#/missions/data/campaign/hooks';
import type {ScreenProps} from '#/navigation/routes/params';
import {useOnReturn} from '#/navigation/useOnReturn';
import {EntityPage, useEntityScroll} from '#/ui/entity/EntityPage';
import {EntityTabs} from '#/ui/entity/EntityTabs';
import {Loaded} from '#/ui/loaded/Loaded';
import {LoadedPage} from '#/ui/loaded/LoadedPage';
import {goneIfNotFound} from '#/ui/loaded/loading';
import {PlaceholderRows} from '#/ui/loaded/PlaceholderRows';
import {HeaderActionSheet} from './HeaderActionSheet';
import {ImageHeader} from './ImageHeader';
import {Overview} from './Overview';
import {Rewards} from './Rewards';

const TABS = ['overview', 'rewards'] as const;
type Tab = (typeof TABS)[number];

export function MissionScreen({route}: ScreenProps<'Mission'>) {
  const id = route.params?.id;
  const {formatMessage} = useIntl();
  const {
    scroll,
    listProps: {as: _, ...pageProps},
  } = useEntityScroll();
  const [selected, setSelected] = useState<Tab>('overview');
  const loading = useGetCampaign(() => ({campaignId: need(id)}));
  // Matches are played above it, and what it sells is bought on the web site.
  useOnReturn(loading.revalidate);
  const campaign = loading.data;
  const Body = selected === 'overview' ? Overview : Rewards;

  function select(tab: Tab) {
    setSelected(tab);
    // No progress is pushed.
    if (tab !== selected) loading.revalidate();
  }
  return (
    <EntityPage
      scrollAnimatedValue={scroll}
      title={campaign?.name}
      rightSlot={fading => campaign && <HeaderActionSheet campaign={campaign} fading={fading} />}
    >
      <LoadedPage loading={loading} data={id || undefined} {...pageProps}>
        {() => (
          <>
            <ImageHeader campaign={campaign} scroll={scroll} />
            <EntityTabs
              tabs={TABS.map(tab => ({id: tab, label: formatMessage(sharedMessages[tab])}))}
              selected={selected}
              onSelect={select}
            />
            <Loaded
              loading={goneIfNotFound(loading)}
              data={campaign}
              placeholder={<PlaceholderRows count={4} hasHeading />}
            >
              {loaded => <Body campaign={loaded} />}
            </Loaded>
          </>
        )}
      </LoadedPage>
    </EntityPage>
  );
}
