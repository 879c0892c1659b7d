import {bundleHeadlessApp} from './bundleHeadlessApp';
import {chat} from './players/chat';
import {start} from './players/start';
import {runSimulations} from './runSimulations';

bundleHeadlessApp()
  .then(boot => runSimulations({start, chat}, boot))
  .then(() => process.exit());
