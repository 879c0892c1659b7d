import type {Area} from '../evening';
import type {Headless} from '../headless';
import {judgeWriting, writing} from './writing';

/** Trouble from the first second on, and somebody who writes as soon as the app lets them. */
export const start: Area<Headless> = {
  phones: ['demo'],
  isRoughFromStart: true,
  steps: writing,
  open: (newcomer, phone) => newcomer.does(app => app.open(phone.app.openChat())),
  judge: judgeWriting,
};
