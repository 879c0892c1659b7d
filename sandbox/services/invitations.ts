import type {Control} from '../control';
import {type Call, type Handler, Refusal, type Router} from '../http';
import type {Player} from '../world/players';
import {TOURNAMENTS} from '../world/story';
import type {World} from '../world/world';

const INVITE = '/invitations/v1/invite';

export function addInvitationsService(router: Router, world: World, control: Control): void {
  const {invitations} = world;

  /** This service says in `message` why it refuses, and keeps its errors in the payload. */
  const answer =
    (act: (call: Call, caller: Player) => unknown): Handler =>
    call => {
      const caller = world.caller(call);
      try {
        return {body: {payload: act(call, caller)}};
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        const {status, code, message} = error;
        return {status, body: {message, payload: {errors: [{code}]}}};
      }
    };

  router.post(
    INVITE,
    answer(({body}, caller) => invitations.create(caller, body)),
  );
  // Whoever holds a link may read it before they sign in.
  router.get(`${INVITE}/:code`, ({params}) => ({
    body: {payload: invitations.get(params.code ?? '')},
  }));
  router.post(
    `${INVITE}/:code`,
    answer(({params}, caller) => ({invitation: invitations.accept(params.code ?? '', caller)})),
  );

  control.button({
    group: 'Tournaments',
    label: 'Make me a link into a team',
    path: 'invitations/team',
    press() {
      const {id, name} = TOURNAMENTS.nightOpen;
      const {entries} = world.tournaments.get(id);
      const captain = world.playerNamed('Anouk');
      if (!entries.of(captain.id)) entries.join(captain, captain.id);
      const {code} = invitations.create(captain, {entity_type: 'championship', entity_id: id});
      return `${captain.nickname} looks for players for ${name}: ${world.url}/en/inv/${code}`;
    },
  });
}
