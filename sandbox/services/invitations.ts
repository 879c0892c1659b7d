/*
 * Creates, shows and accepts invitations, and adds a button that produces an invitation link to
 * try out. The routes that create and accept go through `createHandler`, which passes on the
 * caller and reshapes errors. The route that shows an invitation bypasses it, so its errors keep
 * the router's usual treatment.
 */
import type {Control} from '../control';
import {type ApiRequest, type Handler, HttpError, type Router} from '../http';
import type {Player} from '../world/players';
import {TOURNAMENTS} from '../world/story';
import type {World} from '../world/world';

const INVITE = '/invitations/v1/invite';

export function addInvitationsService(router: Router, world: World, control: Control): void {
  const {invitations} = world;

  /** Sends errors in this service's own format: the reason as `message`, the codes in `payload`. */
  const createHandler =
    (handle: (request: ApiRequest, caller: Player) => unknown): Handler =>
    request => {
      // Stays outside the `try`, so a failed login isn't converted to this service's error format.
      const caller = world.authenticate(request);
      try {
        return {body: {payload: handle(request, caller)}};
      } catch (error) {
        // Only an `HttpError` has a status and code to report; anything else is passed on
        // unchanged.
        if (!(error instanceof HttpError)) throw error;
        const {status, code, message} = error;
        return {status, body: {message, payload: {errors: [{code}]}}};
      }
    };

  router.post(
    INVITE,
    createHandler(({body}, caller) => invitations.create(caller, body)),
  );
  // Requires no login, because players can open an invitation link before they sign in.
  router.get(`${INVITE}/:code`, ({params}) => ({
    body: {payload: invitations.get(params.code ?? '')},
  }));
  router.post(
    `${INVITE}/:code`,
    createHandler(({params}, caller) => ({
      invitation: invitations.accept(params.code ?? '', caller),
    })),
  );

  control.addButton({
    group: 'Tournaments',
    label: 'Create a link that invites me to a team',
    path: 'invitations/team',
    press() {
      const {id, name} = TOURNAMENTS.nightOpen;
      const {entries} = world.tournaments.get(id);
      const captain = world.getPlayerByNickname('Anouk');
      // The captain enters the tournament on the first press. Later presses find the entry and
      // skip this step, but still create an invitation.
      if (!entries.findByPlayer(captain.id)) entries.join(captain, captain.id);
      const {code} = invitations.create(captain, {entity_type: 'championship', entity_id: id});
      return `${captain.nickname} invites you to a team for ${name}: ${world.url}/en/inv/${code}`;
    },
  });
}
