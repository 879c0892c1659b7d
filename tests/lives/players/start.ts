import type {Area} from '../evening';
import type {Headless} from '../headless';
import {judgeWriting, writing} from './writing';

/** Trouble from the first second on, and somebody who writes as soon as the app lets them. */
export const start: Area<Headless> = {
  phones: ['demo'],
  isRoughFromStart: true,
  steps: writing,
  async open(newcomer, phone) {
    const chat = phone.app.openChat();
    // A room that has failed waits for its reader.
    if (chat) await phone.does(app => app.open());
    for (const one of [phone, newcomer]) await one.does(app => app.open(chat));
  },
  judge: judgeWriting,
};
