/*
 * Builds the tab bar from the tabs that `getTabs` returns for the current championship,
 * translating each label key. The parent owns the selection and is told about a new one through
 * `onSelect`.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {EntityTabs} from '#/ui/entity/EntityTabs';
import {getTabs, type TabId} from './tabs';
import {useChampionship} from './useChampionship';

type Props = WithChampionshipId & {selected: TabId; onSelect: (id: TabId) => void};

export function HeaderNavBar({championshipId, selected, onSelect}: Props) {
  const {formatMessage} = useIntl();
  const tabs = getTabs(useChampionship(championshipId)).map(([id, label]) => ({
    id,
    label: formatMessage(sharedMessages[label]),
  }));

  return <EntityTabs tabs={tabs} selected={selected} onSelect={onSelect} />;
}
