/*
 * Assigns colors to meanings, so that one shade can serve several of them.
 */
import * as opacity from '../scales/opacity';
import {amber50, blue50, emerald50, gray0, ruby50} from './palette';
import {blend} from './translucent';

export const info = blue50;
export const streaming = blue50;
export const mention = blue50;
export const success = emerald50;
export const win = emerald50;
export const online = emerald50;
export const error = ruby50;
export const destructive = ruby50;
export const caution = amber50;
/**
 * Already a finished `rgba(255, 255, 255, 0.6)` string, so it can't be passed to `blend` again.
 */
export const loss = blend({color: gray0, opacity: opacity.xl});
