import {useState} from 'react';
import {useAppSelector} from '#/core/store/hooks';
import {makeSelectMatchesGraphs} from '../data/userStats/byMatchSelectors';

/** One player's values of a stat, the oldest first; nothing until their matches are held. */
export function useStatSeries(id: string | undefined, gameId: string, performanceOption: string) {
  const [selectGraphs] = useState(makeSelectMatchesGraphs);
  const args = {ids: id ? [id] : [], gameId, performanceOption};
  return useAppSelector(state => selectGraphs(state, args).at(0));
}
