import type {ReactElement, ReactNode} from 'react';
import {getChampionshipFormat} from '#/tournaments/data/championship/constants/formats';
import {GROUP_STATUS} from '#/tournaments/data/championship/constants/statuses';
import type {Championship, WithChampionshipId} from '#/tournaments/data/championship/types';
import type {ContentFallbackProps} from '#/ui/async/AsyncContent';

export type TabId = 'overview' | 'teams' | 'bracket' | 'matches' | 'results' | 'rules';

export interface TabRow {
  key: string;
  /** Rows of the same kind can reuse each other's views while the list scrolls. */
  kind: string;
  view: ReactElement;
}

/** Creates each record's row only once, so that a new page doesn't re-render all earlier rows. */
export function memoizeRows<Item extends object>(createRow: (record: Item) => TabRow) {
  const rows = new WeakMap<Item, TabRow>();
  return (record: Item): TabRow => {
    const row = rows.get(record) ?? createRow(record);
    rows.set(record, row);
    return row;
  };
}

/** The content of a tab. All tabs share one list, which shows the content of the selected tab. */
export interface TabContent extends ContentFallbackProps {
  rows?: readonly TabRow[];
  /** Whether to refetch the rows after each round. Set this if no realtime event updates them. */
  shouldRefetchAfterRound?: boolean;
  /**
   * Whether later pages can insert rows above the visible ones. The visible rows then stay in
   * place.
   */
  canInsertRows?: boolean;
  /** Shown between the tab bar and the rows. */
  header?: ReactNode;
  /** The titles of the columns, which stay visible while the rows scroll. */
  columns?: ReactNode;
}

/** Tabs send requests only while `isShown` is true, but keep the pages that they have loaded. */
export interface TabProps extends WithChampionshipId {
  isShown: boolean;
}

/** Returns the ID of each tab with the message key of its label. */
export function getTabs({status, type, matchConfiguration}: Partial<Championship> = {}) {
  const hasStarted = status && !GROUP_STATUS.UPCOMING.includes(status);
  const matchesTab = getChampionshipFormat(type).isFfa ? 'bracket' : 'matches';
  return [
    ['overview', 'overview'],
    ['teams', matchConfiguration?.overview?.team_size === 1 ? 'players' : 'teams'],
    ...(hasStarted ? ([[matchesTab, matchesTab]] as const) : []),
    ['results', 'standings'],
    ['rules', 'rules'],
  ] as const;
}
