import {bundleHeadlessApp} from './bundleHeadlessApp';
import {chat} from './players/chat';
import {outage} from './players/outage';
import {start} from './players/start';
import {runSimulations} from './runSimulations';

bundleHeadlessApp()
  .then(boot => runSimulations({start, chat, outage}, boot))
  .then(() => process.exit());
