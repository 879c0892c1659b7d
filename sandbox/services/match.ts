import type {Control} from '../control';
import {type Call, Refusal, type Router} from '../http';
import type {Player} from '../world/players';
import type {World} from '../world/world';

export function addMatchService(router: Router, world: World, control: Control): void {
  const {matches} = world;
  router.get('/match/v1/matches/groupByState', call => {
    world.caller(call);
    return {body: {payload: matches.byState(call.query.get('userId') ?? '')}};
  });
  router.get('/match/v2/match/:id', call => ({
    body: {payload: matches.get(call.params.id ?? '', world.caller(call).id)},
  }));
  router.post('/match/v1/checkin/:id', call => {
    const {id = ''} = call.params;
    const player = world.caller(call);
    if (call.body?.userId !== player.id) throw new Refusal(403, 'forbidden', 'Only for yourself');
    matches.accept(id, player.id);
    return {body: {payload: matches.get(id, player.id)}};
  });

  /** What a captain does is answered with the match as it then stands. */
  const command = (path: string, run: (id: string, playerId: string, body: Call['body']) => void) =>
    router.post(path, call => {
      const {id = ''} = call.params;
      const player = world.caller(call);
      run(id, player.id, call.body);
      return {body: {payload: matches.get(id, player.id)}};
    });
  command('/match/v1/captain-pick/:id/pick', (id, by, body) => matches.pick(id, by, body?.userId));
  command('/match/v1/substitution/:id', (id, by, body) => matches.substitute(id, by, body ?? {}));
  command('/match/v2/manual-result/:id/propose', (id, by, body) =>
    matches.proposeResult(id, by, body),
  );
  command('/match/v2/manual-result/:id/agree', (id, by) => matches.reviewResult(id, by, true));
  command('/match/v2/manual-result/:id/reject', (id, by) => matches.reviewResult(id, by, false));

  router.get('/democracy/v1/match/:id', call => {
    world.caller(call);
    return {body: {payload: matches.voteOf(call.params.id ?? '').record}};
  });
  router.post('/democracy/v1/match/:id/vote', call => {
    matches.castVote(call.params.id ?? '', world.caller(call).id, call.body);
    return {status: 204};
  });

  control.command('matches/:id/decline', ({params}) =>
    world.matches.cancel(params.id ?? '', 'somebody'),
  );
  control.command('matches/:id/advance', ({params}) => ({
    state: world.matches.advance(params.id ?? ''),
  }));
  const button = (label: string, path: string, act: (id: string, player: Player) => string) =>
    control.button({
      group: 'Matches',
      label,
      path,
      press(player) {
        const id = matches.currentOf(player.id);
        if (!id) throw new Refusal(404, 'match_not_found', 'You are in no match.');
        return act(id, player);
      },
    });
  const inWords = (state: string) => state.toLowerCase().replace('_', ' ');
  button(
    'Move my match on',
    'advance-match',
    id => `Your match is now ${inWords(matches.advance(id))}.`,
  );
  button(
    'Hold my match up',
    'matches/pause',
    id => `An admin has stepped in: your match is now ${inWords(matches.pause(id))}.`,
  );
  button('Have us vote again', 'matches/revote', id => {
    matches.revote(id);
    return 'An admin has the captains vote once more.';
  });
  button('Dispute my result', 'matches/dispute', (id, player) => {
    const {faction1, faction2} = matches.get(id).teams;
    const rival = faction1.leader === player.id ? faction2 : faction1;
    matches.reviewResult(id, rival.leader, false);
    return `${rival.name} disputes the result.`;
  });
  button('Abort my match', 'matches/abort', id => {
    matches.abort(id);
    return 'An admin has aborted your match.';
  });
}
