import type {ReactElement, ReactNode} from 'react';
import {getChampionshipFormat} from '#/tournaments/data/championship/constants/formats';
import {GROUP_STATUS} from '#/tournaments/data/championship/constants/statuses';
import type {Championship, WithChampionshipId} from '#/tournaments/data/championship/types';
import type {ContentFallbackProps} from '#/ui/async/AsyncContent';

export type TabId = 'overview' | 'teams' | 'bracket' | 'matches' | 'results' | 'rules';

export interface TabRow {
  key: string;
  /** Rows of one kind are recycled among each other. */
  kind: string;
  view: ReactElement;
}

/**
 * Makes a record's row once. The list draws a row again when it is given a new one, and every page
 * that arrives would otherwise renew them all.
 */
export function memoizeRows<Item extends object>(createRow: (record: Item) => TabRow) {
  const rows = new WeakMap<Item, TabRow>();
  return (record: Item): TabRow => {
    const row = rows.get(record) ?? createRow(record);
    rows.set(record, row);
    return row;
  };
}

/** What a tab puts into the screen's one list. */
export interface TabContent extends ContentFallbackProps {
  rows?: readonly TabRow[];
  /** The end of a round changes them, and nobody pushes how. */
  shouldRefetchAfterRound?: boolean;
  /** Later pages bring rows above those that are read, which stay in sight. */
  canInsertRows?: boolean;
  /** Between the tabs and the rows. */
  header?: ReactNode;
  /** The titles of the rows' columns, which stay in sight. */
  columns?: ReactNode;
}

/** A tab asks for nothing unless it is shown, and keeps its pages meanwhile. */
export interface TabProps extends WithChampionshipId {
  isShown: boolean;
}

/** Each with the key of its label. */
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
