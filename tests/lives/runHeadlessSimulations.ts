import {bundleApp} from './bundleApp';
import {chat} from './players/chat';
import {start} from './players/start';
import {runSimulations} from './runSimulations';

bundleApp()
  .then(boot => runSimulations({start, chat}, boot))
  .then(() => process.exit());
