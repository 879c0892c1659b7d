import {createSelectorCreator, weakMapMemoize} from '@reduxjs/toolkit';
import {shallowEqual} from 'react-redux';

/**
 * Creates memoized selectors for lists and maps. They return the previous object if the new one has
 * the same items, so that components don't rerender. Only one previous object is remembered, so
 * each component needs its own selector if the arguments differ.
 */
export const createStableSelector = createSelectorCreator({
  memoize: weakMapMemoize,
  memoizeOptions: {resultEqualityCheck: shallowEqual},
});
