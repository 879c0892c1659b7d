/*
 * Puts the simulated platform together from one world, one router and one HTTP server. The server
 * starts with an empty router, because the world needs the final address, and that is known only
 * once the server listens. The add functions then register their routes on the router, and some
 * also get the control object for buttons and commands. Requests go from the server through the
 * router to these handlers, which share the world as their state. The returned object gives
 * callers the same world and control, and a way to shut everything down.
 */
import type {Server} from 'node:http';
import type {AddressInfo} from 'node:net';
import {ChatServer} from './chat/server';
import {Control} from './control';
import {addControlPage} from './controlPage/controlPage';
import {createHttpServer, Router} from './http';
import {RealtimeServer} from './realtime';
import {addActivityService} from './services/activity';
import {addAuthService} from './services/auth';
import {addBlocksService} from './services/blocks';
import {addCampaignService} from './services/campaigns';
import {addCaptcha} from './services/captcha';
import {addCdn} from './services/cdn';
import {addChampionshipButtons} from './services/championshipButtons';
import {addChampionshipServices} from './services/championships';
import {addChatService} from './services/chat';
import {addFollowshipService} from './services/followship';
import {addFriendRequestsService} from './services/friendRequests';
import {addGameAccountServices} from './services/gameAccounts';
import {addGamesServices} from './services/games';
import {addHubsService} from './services/hubs';
import {addInvitationsService} from './services/invitations';
import {addLeaderboardServices} from './services/leaderboards';
import {addLoginPage, type OAuthClients} from './services/login';
import {addMatchService} from './services/match';
import {addMetadataService} from './services/metadata';
import {addMonetizationService} from './services/monetization';
import {addNotificationsService} from './services/notifications';
import {addOrganizersServices} from './services/organizers';
import {addPictures} from './services/pictures';
import {addPlatformServices} from './services/platform';
import {addPostsService} from './services/posts';
import {addPresenceService} from './services/presence';
import {addQueueService} from './services/queue';
import {addSearchServices} from './services/search';
import {addShortLinks} from './services/shortLinks';
import {addStatsServices} from './services/stats';
import {addTeamsService} from './services/teams';
import {addTicketsService} from './services/tickets';
import {addTracker} from './services/tracker';
import {addUploadService} from './services/upload';
import {addUserSummaryService} from './services/userSummary';
import {addUsersService} from './services/users';
import {addWebsite} from './services/website';
import {World} from './world/world';

export interface SandboxOptions {
  /** The default, 0, picks a free port. */
  port?: number;
  /** This machine's address in the local network. Phones can't connect without this option. */
  host?: string;
  /**
   * Maps a client's id to its redirect address. Without this option, no client is known.
   */
  clients?: OAuthClients;
  /** The app's address, for links on the sandbox's pages. */
  appUrl?: string;
}

/** Starts an HTTP server in this process that simulates the whole platform. */
export async function startSandbox({port = 0, host, ...options}: SandboxOptions = {}) {
  // The server keeps a reference to this router, so routes that are added later take effect
  // without a restart.
  const router = new Router();
  const server = createHttpServer(router);
  // With a host, the server listens on all network interfaces, otherwise on the loopback address
  // alone. The host itself is used just for the URL.
  await new Promise<void>(resolve => server.listen(port, host ? '0.0.0.0' : '127.0.0.1', resolve));
  // Reads the port back from the server, because `port` may be 0 while the system has picked a
  // real one. An empty host counts as none, here as well as above.
  const url = `http://${host || 'localhost'}:${(server.address() as AddressInfo).port}`;
  // `createPlatform` runs without waiting for anything, so no request is handled while some of the
  // routes are still missing.
  return {url, ...createPlatform(url, router, server, options)};
}

/** Creates the platform without starting the server. Simulations call the router directly. */
export function createPlatform(
  url: string,
  router: Router,
  server: Server,
  {clients = {}, appUrl}: Pick<SandboxOptions, 'clients' | 'appUrl'> = {},
) {
  const world = new World(url);
  // The realtime server listens for the HTTP server's upgrade requests and ignores paths other
  // than its own. This lets another WebSocket service share the same port.
  const control = new Control(world, new RealtimeServer(server, world), router);
  const chat = new ChatServer(server, world);
  // The order of these calls matters where paths overlap, because the router uses the first route
  // that matches. A route with a wildcard or parameter hides a more specific one that is added
  // after it.
  addLoginPage(router, world, clients);
  addAuthService(router, world);
  addCaptcha(router);
  addChatService(router, world, control, chat);
  addCdn(router);
  addPictures(router);
  addMetadataService(router, world);
  addUploadService(router, world);
  addActivityService(router, world, control);
  addPlatformServices(router, world);
  addNotificationsService(router, world);
  addShortLinks(router, world);
  addQueueService(router, world, control);
  addMatchService(router, world, control);
  addGamesServices(router, world);
  addOrganizersServices(router, world);
  addHubsService(router, world, control);
  addLeaderboardServices(router, world);
  addInvitationsService(router, world, control);
  addSearchServices(router, world);
  addChampionshipServices(router, world);
  addChampionshipButtons(control, world);
  addTicketsService(router, world);
  addUsersService(router, world);
  addCampaignService(router, world, control);
  addMonetizationService(router, world, control);
  addGameAccountServices(router, world, control, clients);
  addStatsServices(router, world);
  addUserSummaryService(router, world);
  addFriendRequestsService(router, world, control);
  addBlocksService(router, world);
  addFollowshipService(router, world);
  addPostsService(router, world, control);
  addPresenceService(router, world);
  addTeamsService(router, world, control);
  addWebsite(router, world, appUrl);
  addTracker(router, control);
  addControlPage(router, control, appUrl);

  return {
    world,
    control,
    chat,
    close: () =>
      new Promise<void>(resolve => {
        // WebSockets have to be ended separately, because `closeAllConnections` doesn't cover
        // connections that were upgraded to another protocol. A remaining one would keep the
        // server from closing.
        control.realtime.dropConnections();
        chat.dropConnections();
        // Idle connections have no timeout in this server, so without this call, `close` could
        // wait for a client that keeps its connection open.
        server.closeAllConnections();
        // The callback also runs, with an error that is ignored here, if the server isn't
        // listening. Closing a second time therefore still resolves.
        server.close(() => resolve());
      }),
  };
}

/**
 * Derived from the function, so a property added to the returned object appears here by itself.
 */
export type Sandbox = Awaited<ReturnType<typeof startSandbox>>;
