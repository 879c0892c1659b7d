/*
 * Types the react-redux hooks for this app, so that selectors receive `RootState`, dispatching a
 * thunk returns the thunk's own result, and dispatching a plain action returns that action.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {useDispatch, useSelector} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import type {ChatThunk} from '#/chat/state/services';
import type {AppThunk} from '#/core/requests/types';

export const useAppSelector = useSelector.withTypes<RootState>();

export interface AppDispatch {
  <T>(thunk: AppThunk<T> | ChatThunk<T>): T;
  <A extends UnknownAction | {type: string}>(action: A): A;
}

export const useAppDispatch = useDispatch as unknown as () => AppDispatch;
