/*
 * Simulates a paged service to show how `AsyncSectionList` handles loading, results, an empty list
 * and errors. Asking for a page sets `requestedPages`, which makes the effect start a timer. When
 * the timer fires, it stores the outcome and sets `requestedPages` back to 0.
 */
import {useEffect, useState} from 'react';
import {View} from 'react-native';
import {AsyncSectionList} from '#/ui/async/AsyncSectionList';
import {Avatar} from '#/ui/avatar/Avatar';
import ListContent from '#/ui/surfaces/ListContent';
import {Section} from '../Section';
import {ChoiceRow} from './ChoiceRow';

const SERVICES = ['succeeds', 'is empty', 'fails', 'fails later', 'hangs'] as const;
type Service = (typeof SERVICES)[number];
/**
 * Four pages of six make 24 players at most. The second page, for example, holds Player 7 to
 * Player 12.
 */
const [PAGE_COUNT, PAGE_SIZE, RESPONSE_DELAY_MS] = [4, 6, 900];

/** A paged list whose simulated requests succeed, fail or never end, as selected by `service`. */
function PlayerList({service}: {service: Service}) {
  // `requestedPages` is 0 while no request is in flight.
  const [{loadedPages, requestedPages, error}, setState] = useState({
    loadedPages: 0,
    requestedPages: 1,
    error: false,
  });
  useEffect(() => {
    // A hanging service starts no timer, so `requestedPages` stays above 0 and the list keeps
    // loading.
    if (!requestedPages || service === 'hangs') return;
    const timer = setTimeout(() => {
      // 'fails later' delivers the first page and fails from the second on. A failure leaves
      // `loadedPages` as it was, so the players already listed stay.
      const hasFailed = service === 'fails' || (service === 'fails later' && requestedPages > 1);
      setState({
        loadedPages: hasFailed || service === 'is empty' ? loadedPages : requestedPages,
        requestedPages: 0,
        error: hasFailed,
      });
    }, RESPONSE_DELAY_MS);
    // Cancels the pending response when the component unmounts or the request changes, so that an
    // outdated one can't overwrite newer state.
    return () => clearTimeout(timer);
  }, [service, loadedPages, requestedPages]);
  const requestPages = (page: number) =>
    setState({loadedPages, requestedPages: page, error: false});
  return (
    <AsyncSectionList
      request={{
        isLoading: requestedPages > 0,
        error,
        hasMoreResults: loadedPages < PAGE_COUNT,
        // With no pages loaded, `|| 1` asks for the first one. A request for 0 would count as no
        // request, and a retry would do nothing.
        revalidate: () => requestPages(loadedPages || 1),
        loadMore: () => requestPages(loadedPages + 1),
      }}
      sections={Array.from({length: loadedPages}, (_, page) => ({
        key: String(page),
        title: `Group ${page + 1}`,
        data: Array.from({length: PAGE_SIZE}, (_, i) => `Player ${page * PAGE_SIZE + i + 1}`),
      }))}
      keyExtractor={name => name}
      renderItem={({item}) => <ListContent leftSlot={<Avatar />} middleSlot={item} />}
      empty={{title: 'No players yet', description: 'Whoever joins is listed here'}}
    />
  );
}

/**
 * `PlayerList` has the service as its key, so another choice remounts it and it starts over with
 * the first page.
 */
export default function LoadedContent() {
  const [service, setService] = useState<Service>('succeeds');
  return (
    <View style={{flex: 1}}>
      <Section caption="The service">
        <ChoiceRow options={SERVICES} chosen={service} onChoose={setService} />
      </Section>
      <PlayerList key={service} service={service} />
    </View>
  );
}
