import {packApp} from './bundle';
import {play} from './play';
import {chat} from './players/chat';
import {start} from './players/start';

packApp()
  .then(boot => play({start, chat}, boot))
  .then(() => process.exit());
