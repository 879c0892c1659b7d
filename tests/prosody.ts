/*
 * Runs a real Prosody process for tests from a temporary folder that holds its configuration, data
 * and log. Creating the server only picks a port and writes the configuration; `start` spawns the
 * process and waits until the port accepts connections. `restartRooms` talks to the running
 * process through the admin shell, so it must come after `start`. `stop` keeps the folder and the
 * port, so a later `start` continues with the same data, while `remove` also deletes the folder.
 */
import {type ChildProcess, spawn, spawnSync} from 'node:child_process';
import {once} from 'node:events';
import {mkdtempSync, rmSync, writeFileSync} from 'node:fs';
import {type AddressInfo, connect, createServer} from 'node:net';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {DOMAIN, ROOM_DOMAIN} from '#sandbox/chat/stanzas';

/**
 * `spawnSync` doesn't throw when the command is missing, but sets `error`.
 */
export const isProsodyInstalled = !spawnSync('prosodyctl', ['version']).error;

async function findFreePort(): Promise<number> {
  // Port 0 lets the system choose an unused port. The server must have closed before the port is
  // returned, because Prosody has to bind it.
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const {port} = server.address() as AddressInfo;
  await new Promise(resolve => server.close(resolve));
  return port;
}

const isListening = (port: number) =>
  new Promise<boolean>(resolve => {
    const socket = connect(port, '127.0.0.1');
    socket.on('error', () => resolve(false));
    socket.on('connect', () => {
      socket.destroy();
      resolve(true);
    });
  });

const createConfiguration = (folder: string, port: number) => `
run_as_root = true
data_path = "${folder}"
certificates = "${folder}"
pidfile = "${folder}/pid"
log = { warn = "${folder}/log" }
interfaces = { "127.0.0.1" }
http_interfaces = { "127.0.0.1" }
http_ports = { ${port} }
https_ports = { }
c2s_ports = { }
modules_enabled = { "websocket", "saslauth", "smacks", "carbons", "ping", "vcard", "roster", "disco", "admin_shell" }
modules_disabled = { "s2s" }
authentication = "internal_plain"
c2s_require_encryption = false
allow_unencrypted_plain_auth = true
consider_websocket_secure = true
http_default_host = "${DOMAIN}"
VirtualHost "${DOMAIN}"
Component "${ROOM_DOMAIN}" "muc"
muc_room_locking = false
`;

/** Creates a server with Prosody, a standard XMPP server, that only this machine can reach. */
export async function createProsodyServer() {
  const folder = mkdtempSync(join(tmpdir(), 'zelvan-prosody-'));
  const port = await findFreePort();
  const config = join(folder, 'prosody.cfg.lua');
  writeFileSync(config, createConfiguration(folder, port));
  let server: ChildProcess | undefined;

  async function stop() {
    // `kill` returns false if the process has already ended. Its `exit` event would never come
    // again, so waiting for it would hang.
    const running = server;
    server = undefined;
    if (running?.kill()) await once(running, 'exit');
  }

  function runProsodyctl(...args: string[]) {
    const {status, stdout} = spawnSync('prosodyctl', ['--config', config, ...args]);
    if (status !== 0) throw new Error(`prosodyctl ${args[0]} has failed: ${stdout}`);
  }
  const changeRoomModule = (change: string) =>
    runProsodyctl('shell', 'module', change, 'muc', ROOM_DOMAIN);

  return {
    url: `ws://127.0.0.1:${port}/xmpp-websocket`,
    register: (userId: string, password: string) =>
      runProsodyctl('register', userId, DOMAIN, password),
    /** Makes the server forget who is in its rooms, while the players' connections stay open. */
    restartRooms() {
      changeRoomModule('unload');
      // The stored rooms must go while the module is unloaded, so that it finds none when it
      // loads. `encodeURIComponent` keeps dots, hence the replacement: `rooms.test` becomes
      // `rooms%2etest`.
      rmSync(join(folder, encodeURIComponent(ROOM_DOMAIN).replaceAll('.', '%2e')), {
        recursive: true,
      });
      changeRoomModule('load');
    },
    async start() {
      server = spawn('prosody', ['-F', '--config', config], {stdio: 'ignore'});
      while (!(await isListening(port))) {
        // Without this check, a server that exits early, for example because of a bad
        // configuration, would keep the loop running forever.
        if (server.exitCode !== null) throw new Error(`Prosody has exited. See ${folder}/log`);
        await new Promise(resolve => setTimeout(resolve, 20));
      }
    },
    stop,
    async remove() {
      await stop();
      rmSync(folder, {recursive: true});
    },
  };
}
