/*
 * Turns search results and memberships into one card shape, draws a card from it, and groups cards
 * into day sections for a list. Both converters rename the fields of their source, so the code
 * after them needn't know where a card came from. Except for the mode and type, a card's fields go
 * straight to `TournamentItem`.
 */
import type {ComponentProps} from 'react';
import {formatDate} from '#/l10n/dateTexts';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import {getTypeIntl} from '#/tournaments/data/championship/constants/formats';
import type {ChampionshipMembership} from '#/tournaments/data/memberships/types';
import type {FoundTournament} from '#/tournaments/data/search/types';
import {TournamentItem} from '#/tournaments/screens/mine/TournamentItem';

/** The data of a tournament's card. It comes from a search result or from a player's membership. */
export type TournamentCardData = Omit<ComponentProps<typeof TournamentItem>, 'subtitle'> & {
  mode?: string;
  type?: string;
};

export const createCardFromSearch = (found: FoundTournament): TournamentCardData => ({
  id: found.id,
  title: found.name,
  startTime: found.startEpoch,
  status: found.status,
  prizes: found.prizes,
  maxPlayers: found.number_of_players,
  joinedPlayers: found.number_of_players_joined,
  mode: found.game_mode_label,
  type: found.type,
});

/**
 * Cards made from a membership have no `prizes`, unlike those from a search.
 */
export const createCardFromMembership = ({
  championship,
}: ChampionshipMembership): TournamentCardData => ({
  id: championship.id,
  title: championship.name,
  startTime: championship.championshipStart,
  status: championship.status,
  maxPlayers: championship.slots,
  joinedPlayers: championship.currentSubscriptions,
  mode: championship.gameModeName,
  type: championship.type,
});

/**
 * The mode and type are taken out because they form the subtitle. Empty parts are dropped before
 * joining, so a card without a mode doesn't start with a separator.
 */
export function TournamentCard({card: {mode, type, ...item}}: {card: TournamentCardData}) {
  const translate = useTranslateSafeMessage();
  return (
    <TournamentItem
      {...item}
      subtitle={[mode, translate({id: getTypeIntl(type)})].filter(Boolean).join(' · ')}
    />
  );
}

/** Groups the cards by day in the phone's time zone. The days have the same order as the cards. */
export function groupCardsByDay(cards: readonly TournamentCardData[], locale: string) {
  const days = new Map<string, TournamentCardData[]>();
  for (const card of cards) {
    // A card without a start time has no day to belong to, so it's left out of the list.
    if (!card.startTime) continue;
    // The formatted text is also the grouping key. A format that is less precise than a day would
    // merge different days.
    const title = formatDate(card.startTime, 'weekdayAndDay', locale);
    // A `Map` keeps the position of an existing key. Cards on days A, B and A therefore give two
    // sections, A with two cards and then B.
    days.set(title, [...(days.get(title) ?? []), card]);
  }
  return [...days].map(([title, data]) => ({key: title, title, data}));
}
