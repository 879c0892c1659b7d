import {bundleHeadlessApp} from './bundleHeadlessApp';
import {blockedSockets} from './players/blockedSockets';
import {chat} from './players/chat';
import {failingServices} from './players/failingServices';
import {start} from './players/start';
import {runSimulations} from './runSimulations';

bundleHeadlessApp()
  .then(boot => runSimulations({start, chat, failingServices, blockedSockets}, boot))
  .then(() => process.exit());
