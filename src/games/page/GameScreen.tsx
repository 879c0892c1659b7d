/*
 * Shows a game's page as one list, whose header holds the poster, the buttons and the tabs, and
 * whose rows come from the selected tab. The selected tab is state of the page: it goes into
 * useGamePage, and the resulting page data goes through useTabContent to become list props.
 * Without a game id, or if the page data says that the game wasn't found, an empty state replaces
 * the page. The back button, the header button and the empty state all lead to the library through
 * the same callback.
 */
import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useState} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import {useResetTab} from '#/games/useResetTab';
import {sharedMessages} from '#/l10n/sharedMessages';
import {MissionsItem} from '#/missions/list/MissionsItem';
import type {ScreenProps} from '#/navigation/routes/params';
import {selectIsAppNavigatorLoaded} from '#/navigation/slice';
import {backButton} from '#/platform/backButton';
import {AsyncSectionList} from '#/ui/async/AsyncSectionList';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {EntityPage, useEntityScroll} from '#/ui/entity/EntityPage';
import {EntityTabs} from '#/ui/entity/EntityTabs';
import {FadingButton} from '#/ui/header/FadingButton';
import {gameLibraryIcons} from '#/ui/media/systemIcons';
import EmptyState from '#/ui/states/EmptyState';
import {sizing} from '#/ui/theme/tokens';
import {GameButtons} from './header/GameButtons';
import {GameImageHeader} from './header/GameImageHeader';
import {TournamentCard} from './tournamentCards';
import {GAME_TABS, type GameTab, useGamePage} from './useGamePage';
import {useTabContent} from './useTabContent';

/** The home page of a game. Going back from here always opens the game library. */
export function GameScreen({route}: ScreenProps<'CurrentGame'>) {
  const id = route.params?.id;
  const resetTab = useResetTab();
  const openLibrary = () => resetTab('GameLibrary');
  const isFocused = useIsFocused();
  // Add this listener after the navigator has added its own, because only the newest listener is
  // called when the back button is pressed.
  const shouldHandleBack = useAppSelector(selectIsAppNavigatorLoaded) && isFocused;
  // The effect event calls the callback of the latest render, so the effect doesn't depend on it.
  // Otherwise a new callback would add the listener again on each render and change its place
  // among the other listeners.
  const handleBack = useEffectEvent(openLibrary);
  // The result of onPress is returned as the effect's cleanup, so the listener is tied to the time
  // in which the screen is focused.
  useEffect(
    () =>
      shouldHandleBack ? backButton.onPress(() => handleBack(), {ignoresEscape: true}) : undefined,
    [shouldHandleBack],
  );
  // The key resets the page's state when a link changes the game of this screen.
  return id ? (
    <GamePage key={id} id={id} openLibrary={openLibrary} />
  ) : (
    <NotFound openLibrary={openLibrary} />
  );
}

function NotFound({openLibrary}: {openLibrary: () => void}) {
  const {formatMessage} = useIntl();
  return (
    <EmptyState
      style={{flex: 1, justifyContent: 'center'}}
      title={formatMessage(sharedMessages.gameNotFound)}
      description={formatMessage(sharedMessages.game_user_bg8)}
      secondaryButton={{title: formatMessage(sharedMessages.goBack), onPress: openLibrary}}
    />
  );
}

function GamePage({id, openLibrary}: {id: string; openLibrary: () => void}) {
  const {formatMessage} = useIntl();
  const {scroll, listProps} = useEntityScroll();
  const title = useAppSelector(state => selectGameShortLabel(state, {gameId: id}));
  const [tab, setTab] = useState<GameTab>('discover');
  const page = useGamePage(id, tab);
  // The top content and the request are taken out because they are used separately below. The rest
  // is spread into the list.
  const {topContent, request, ...content} = useTabContent(page, tab, setTab);
  // This return has to stay below the hooks, because React needs the same hooks in each render.
  if (page.isNotFound) return <NotFound openLibrary={openLibrary} />;

  // The request prop must come after the spread props to win over them. A row with a "metadata"
  // key is a mission and any other row is a tournament; getItemType and renderItem must use the
  // same test.
  return (
    <EntityPage
      scrollAnimatedValue={scroll}
      title={title}
      leftSlot={() => null}
      rightSlot={fadeStyle => (
        <FadingButton
          icon={gameLibraryIcons.icon_game_library}
          label={formatMessage(sharedMessages.games)}
          fadeStyle={fadeStyle}
          onPress={openLibrary}
          testID="gameLibrary"
        />
      )}
    >
      <AsyncSectionList
        {...listProps}
        {...content}
        // Pulling down any tab refreshes the whole page.
        request={{
          ...request,
          isRevalidating: page.pageRequest.isRevalidating,
          revalidate: page.pageRequest.revalidate,
        }}
        ListHeaderComponent={
          <>
            <GameImageHeader id={id} scroll={scroll} isLoading={page.search.isLoading} />
            <GameButtons id={id} />
            <EntityTabs
              isCrowded
              tabs={GAME_TABS.map(key => ({id: key, label: formatMessage(sharedMessages[key])}))}
              selected={tab}
              onSelect={setTab}
            />
            {topContent}
          </>
        }
        rowInset={SCREEN_PADDING}
        keyExtractor={row => row.id}
        getItemType={row => ('metadata' in row ? 'mission' : 'tournament')}
        renderItem={({item}) =>
          'metadata' in item ? (
            <MissionsItem campaign={item} />
          ) : (
            <View style={{paddingVertical: sizing(1)}}>
              <TournamentCard card={item} />
            </View>
          )
        }
      />
    </EntityPage>
  );
}
