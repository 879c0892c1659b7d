/*
 * Exposes the course of a match, from check-in and captain picks to votes and results, and lets
 * the control page steer it. Routes take the player from the login and hand the match id and
 * player id to `matches`, which holds the state. After a check-in or a captain's action the match
 * is read again, so the caller gets its updated form. The buttons start from the player instead
 * and look up the current match themselves, while the commands take the match id from their path.
 */
import type {Control} from '../control';
import {type ApiRequest, HttpError, type Router} from '../http';
import type {Player} from '../world/players';
import type {World} from '../world/world';

export function addMatchService(router: Router, world: World, control: Control): void {
  const {matches} = world;
  router.get('/match/v1/matches/groupByState', request => {
    world.authenticate(request);
    return {body: {payload: matches.getMatchesByState(request.query.get('userId') ?? '')}};
  });
  router.get('/match/v2/match/:id', request => ({
    body: {payload: matches.get(request.params.id ?? '', world.authenticate(request).id)},
  }));
  router.post('/match/v1/checkin/:id', request => {
    const {id = ''} = request.params;
    const player = world.authenticate(request);
    // The body must name the caller, so a missing body is refused as well. This check comes before
    // `accept`, which means a refused check-in changes nothing.
    if (request.body?.userId !== player.id)
      throw new HttpError(403, 'forbidden', 'You can do this only for yourself');
    matches.accept(id, player.id);
    return {body: {payload: matches.get(id, player.id)}};
  });

  /** Adds a route for an action of a team's captain. The route returns the updated match. */
  const addCaptainRoute = (
    path: string,
    action: (id: string, playerId: string, body: ApiRequest['body']) => void,
  ) =>
    router.post(path, request => {
      const {id = ''} = request.params;
      const player = world.authenticate(request);
      // Must run before `matches.get` below, because the response has to contain the effect of the
      // action. If the action throws, no match is returned.
      action(id, player.id, request.body);
      return {body: {payload: matches.get(id, player.id)}};
    });
  addCaptainRoute('/match/v1/captain-pick/:id/pick', (id, playerId, body) =>
    matches.pick(id, playerId, body?.userId),
  );
  addCaptainRoute('/match/v1/substitution/:id', (id, playerId, body) =>
    matches.setLineUp(id, playerId, body ?? {}),
  );
  addCaptainRoute('/match/v2/manual-result/:id/propose', (id, playerId, body) =>
    matches.proposeResult(id, playerId, body),
  );
  // Agreeing and rejecting share `reviewResult`; the last argument is the verdict.
  addCaptainRoute('/match/v2/manual-result/:id/agree', (id, playerId) =>
    matches.reviewResult(id, playerId, true),
  );
  addCaptainRoute('/match/v2/manual-result/:id/reject', (id, playerId) =>
    matches.reviewResult(id, playerId, false),
  );

  router.get('/democracy/v1/match/:id', request => {
    // The login is only a condition here. The caller's id isn't used, so the record doesn't depend
    // on who asks.
    world.authenticate(request);
    return {body: {payload: matches.getVote(request.params.id ?? '').record}};
  });
  router.post('/democracy/v1/match/:id/vote', request => {
    // The vote counts for the signed-in player. The 204 has no body, so a client that wants the
    // new state must request it separately.
    matches.castVote(request.params.id ?? '', world.authenticate(request).id, request.body);
    return {status: 204};
  });

  control.addCommand('matches/:id/decline', ({params}) =>
    world.matches.cancel(params.id ?? '', 'somebody'),
  );
  control.addCommand('matches/:id/advance', ({params}) => ({
    state: world.matches.advance(params.id ?? ''),
  }));
  // Adds a button whose action receives the id of the player's current match. If there is none,
  // the press ends with a 404 and the action doesn't run, so actions needn't check for it.
  const addButton = (label: string, path: string, action: (id: string, player: Player) => string) =>
    control.addButton({
      group: 'Matches',
      label,
      path,
      press(player) {
        const id = matches.findCurrentMatchId(player.id);
        if (!id) throw new HttpError(404, 'match_not_found', 'You are not in a match.');
        return action(id, player);
      },
    });
  // Makes a state readable in a sentence: `A_B` becomes `a b`.
  const formatState = (state: string) => state.toLowerCase().replace('_', ' ');
  addButton(
    'Move my match on',
    'advance-match',
    id => `The state of your match is now "${formatState(matches.advance(id))}".`,
  );
  addButton(
    'Pause my match',
    'matches/pause',
    id => `An admin has ${matches.pause(id) === 'PAUSED' ? 'paused' : 'resumed'} your match.`,
  );
  addButton('Restart the vote of my match', 'matches/revote', id => {
    matches.restartVote(id);
    return 'An admin has restarted the vote.';
  });
  addButton('Dispute my result', 'matches/dispute', (id, player) => {
    const {faction1, faction2} = matches.get(id).teams;
    // A press by the leader of `faction1` makes `faction2` the rival. The rejection is then sent
    // with the rival leader's id, just as if that captain had called the reject route.
    const rival = faction1.leader === player.id ? faction2 : faction1;
    matches.reviewResult(id, rival.leader, false);
    return `${rival.name} disputes the result.`;
  });
  addButton('Abort my match', 'matches/abort', id => {
    matches.abort(id);
    return 'An admin has aborted your match.';
  });
}
