import {createSelectorCreator, weakMapMemoize} from '@reduxjs/toolkit';
import {shallowEqual} from 'react-redux';

/**
 * Makes memoised selectors of lists and maps. One keeps its last result while a new one holds the
 * same things, so a view redraws for its own records alone. It remembers one result: make one for
 * each view where the arguments differ.
 */
export const createStableSelector = createSelectorCreator({
  memoize: weakMapMemoize,
  memoizeOptions: {resultEqualityCheck: shallowEqual},
});
