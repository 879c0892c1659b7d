import {useState} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {makeSelectMatchesGraphs} from '../data/userStats/byMatchSelectors';

/** Returns a player's values of one stat, oldest first. Undefined until the matches are loaded. */
export function useStatSeries(id: string | undefined, gameId: string, statId: string) {
  const [selectGraphs] = useState(makeSelectMatchesGraphs);
  const args = {ids: id ? [id] : [], gameId, performanceOption: statId};
  return useAppSelector(state => selectGraphs(state, args).at(0));
}
