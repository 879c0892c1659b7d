/*
 * Loads the campaign named by the route and shows it as a page with two tabs. A single request
 * feeds the title, the menu, the header and the selected tab. The outer scroll view gets the ID as
 * its data, so the header and the tabs don't have to wait for the campaign, while the inner
 * `AsyncContent` shows placeholder rows until it arrives.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useGetCampaign} from '#/missions/data/campaign/hooks';
import type {ScreenProps} from '#/navigation/routes/params';
import {useRefetchOnFocus} from '#/navigation/useRefetchOnFocus';
import {AsyncContent} from '#/ui/async/AsyncContent';
import {AsyncScrollView} from '#/ui/async/AsyncScrollView';
import {treatNotFoundAsGone} from '#/ui/async/loadingState';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {EntityPage, useEntityScroll} from '#/ui/entity/EntityPage';
import {EntityTabs} from '#/ui/entity/EntityTabs';
import {GonePage, useIsGone} from '#/ui/entity/GonePage';
import {HeaderActionSheet} from './HeaderActionSheet';
import {ImageHeader} from './ImageHeader';
import {Overview} from './Overview';
import {Rewards} from './Rewards';

/**
 * Each ID is also the key of its label in `sharedMessages`. A new tab therefore needs a message of
 * that name, and its own case where `TabContent` is chosen.
 */
const TABS = ['overview', 'rewards'] as const;
type Tab = (typeof TABS)[number];

export function MissionScreen({route}: ScreenProps<'Mission'>) {
  const id = route.params?.id;
  const {formatMessage} = useIntl();
  // `as` is taken out so that only the remaining list props are spread onto `AsyncScrollView`.
  const {
    scroll,
    listProps: {as: _, ...pageProps},
  } = useEntityScroll();
  const [selected, setSelected] = useState<Tab>('overview');
  const request = useGetCampaign(() => ({campaignId: skipIfMissing(id)}));
  // Reload the campaign when the player returns to this screen. They might have made progress in a
  // match or bought a membership on the website.
  useRefetchOnFocus(request.revalidate);
  const isGone = useIsGone(request);
  // Keep this return below the hooks. React requires the same hooks in every render, and `isGone`
  // can change between renders.
  if (isGone) return <GonePage scroll={scroll} />;
  const campaign = request.data;
  // The tabs are different components, so switching unmounts the previous one and discards its
  // local state.
  const TabContent = selected === 'overview' ? Overview : Rewards;

  // `selected` still holds the old tab after `setSelected`, because the new state is visible only
  // in the next render. Pressing the tab that is already open thus causes no reload.
  function selectTab(tab: Tab) {
    setSelected(tab);
    // Reload the campaign here too, because the app receives no events about its progress.
    if (tab !== selected) request.revalidate();
  }
  return (
    <EntityPage
      scrollAnimatedValue={scroll}
      title={campaign?.name}
      rightSlot={fadeStyle =>
        campaign && <HeaderActionSheet campaign={campaign} fadeStyle={fadeStyle} />
      }
    >
      <AsyncScrollView request={request} data={id || undefined} {...pageProps}>
        {() => (
          <>
            <ImageHeader campaign={campaign} scroll={scroll} />
            <EntityTabs
              tabs={TABS.map(tab => ({id: tab, label: formatMessage(sharedMessages[tab])}))}
              selected={selected}
              onSelect={selectTab}
            />
            <AsyncContent
              request={treatNotFoundAsGone(request)}
              data={campaign}
              placeholder={<PlaceholderRows count={4} hasHeading />}
            >
              {loaded => <TabContent campaign={loaded} />}
            </AsyncContent>
          </>
        )}
      </AsyncScrollView>
    </EntityPage>
  );
}
