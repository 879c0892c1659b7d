import type {Control} from '../control';
import {type Call, type Handler, Refusal, type Router} from '../http';
import type {Placed} from '../world/feed/feed';
import {type Item, type Reference, user, type Who, type Writing} from '../world/feed/item';
import {alone, itemRecord, profileRecord, statsRecord} from '../world/feed/records';
import type {Player} from '../world/players';
import {HUBS, playerId, TOURNAMENTS} from '../world/story';
import type {World} from '../world/world';
import {pageOf} from './paging';
import {fileAddress} from './upload';

const PAGE_SIZE = 20;

const STREAMS = [
  {nickname: 'Velvetine', viewers: 12_840, competition: TOURNAMENTS.grandMasters},
  {nickname: 'Harrow', viewers: 2_315, competition: HUBS.openLeague},
  {nickname: 'dusklight', viewers: 486, competition: HUBS.nightOwls},
  {nickname: 'sixpence', viewers: 37, competition: undefined},
] as const;

/** The page that follows a time, given as "[lt]" or "[gt]" and its digits. */
function pageByTime(list: Placed[], {query}: Call): Placed[] {
  const [, side, edge] = /^\[(lt|gt)\](\d+)$/.exec(query.get('offset') ?? '') ?? [];
  const follows = ({time}: Placed) => (side === 'lt' ? time < Number(edge) : time > Number(edge));
  return (side ? list.filter(follows) : list).slice(0, Number(query.get('limit') ?? PAGE_SIZE));
}

function allow(isAllowed: boolean): void {
  if (!isAllowed) throw new Refusal(403, 'forbidden', 'You may not do this');
}

export function addPostsService(router: Router, world: World, control: Control): void {
  const {feed} = world;
  const answer =
    (make: (call: Call, caller: Player) => unknown): Handler =>
    call => ({body: make(call, world.caller(call)) ?? {}});
  const record = (caller: Player, item: Item) => itemRecord(world, caller, alone(item));
  const page = (caller: Player, list: Placed[], total_count: number) => ({
    results: list.map(placed => itemRecord(world, caller, placed)),
    total_count,
  });

  function seen(caller: Player, id?: string): Item {
    const item = feed.get(id);
    if (!feed.sees(caller, item)) throw new Refusal(404, 'post_not_found', 'No such post');
    return item;
  }

  function readWriting(call: Call, caller: Player, author: Who): Writing {
    allow(feed.actsAs(caller, author));
    const {body = '', mentions = [], references = []} = call.body;
    const attach = ({type, id, url}: {type: string; id: string; url: string}): Reference =>
      type === 'upload'
        ? {type: 'image_upload', url: fileAddress(call, world.files.read(id).id)}
        : {type: 'embed', url};
    return {
      author,
      body,
      mentions: mentions.map((who: Who) => profileRecord(world, who)),
      references: references.map(attach),
    };
  }

  const get = (path: string, make: Parameters<typeof answer>[0]) => router.get(path, answer(make));
  const on = (method: string, path: string, make: Parameters<typeof answer>[0]) =>
    router.on(method, path, answer(make));
  const POST = '/post/v1/posts/:id';

  get('/post/v2/profiles', (_, caller) => ({
    results: feed.profilesOf(caller).map(who => ({
      ...profileRecord(world, who),
      can_post: true,
      can_comment: true,
      can_like: true,
      can_repost: true,
      can_stats: true,
      is_blacklisted: false,
    })),
    zelvan_admin: feed.isAdmin(caller),
  }));

  get('/post/v1/posts', (call, caller) => {
    const profileId = call.query.get('profile_id') ?? undefined;
    const all = feed.list(caller, profileId);
    const listed = pageByTime(all, call);
    // However old a profile's pinned post is, its first page brings it.
    const isFirst = profileId && !call.query.has('offset');
    const pinned = all.filter(
      placed =>
        isFirst &&
        placed.item.isPinned &&
        placed.item.author.id === profileId &&
        !listed.includes(placed),
    );
    return page(caller, [...pinned, ...listed], all.length);
  });
  get('/post/v1/posts/count', ({query}) => ({
    count: feed.postsOf(query.get('profile_id') ?? '').length,
  }));
  on('POST', '/post/v1/posts', (call, caller) =>
    record(caller, feed.write(readWriting(call, caller, call.body.profile))),
  );
  get(POST, ({params}, caller) => record(caller, seen(caller, params.id)));
  get(`${POST}/stats`, ({params}, caller) => {
    const item = feed.get(params.id);
    allow(feed.actsAs(caller, item.author) || feed.isAdmin(caller));
    return statsRecord(item);
  });

  function change({params, body}: Call, caller: Player) {
    const item = feed.get(params.commentId ?? params.id);
    const isMarking = 'objectionable' in body;
    allow(isMarking ? feed.isAdmin(caller) : feed.actsAs(caller, (item.parent ?? item).author));
    if (isMarking) item.isSensitive = body.objectionable;
    if ('pin' in body) feed.pin(item, body.pin);
    if ('status' in body) item.isHidden = body.status === 'hidden';
    return record(caller, item);
  }
  function remove({params}: Call, caller: Player) {
    const item = feed.get(params.commentId ?? params.id);
    allow(feed.actsAs(caller, item.author) || feed.isAdmin(caller));
    feed.remove(item);
    return {id: item.id, profile: item.parent && {id: item.parent.id, type: 'post'}};
  }
  for (const path of [POST, `${POST}/comments/:commentId`]) {
    on('PATCH', path, change);
    on('DELETE', path, remove);
  }

  get(`${POST}/comments`, (call, caller) => {
    // The hidden ones too: it is for the app to leave them out.
    const all = seen(caller, call.params.id).comments.filter(
      item => item.isHidden || feed.sees(caller, item),
    );
    return page(caller, pageByTime(all.map(alone), call), all.length);
  });
  on('POST', `${POST}/comments`, (call, caller) => {
    const writing = readWriting(call, caller, call.body.creator);
    return record(caller, feed.write(writing, seen(caller, call.params.id)));
  });

  on('POST', `${POST}/repost`, ({params, body}, caller) => {
    allow(body.profile.id === caller.id);
    feed.repost(seen(caller, params.id), user(caller.id));
    return {id: params.id};
  });
  on('DELETE', `${POST}/repost`, ({params}, caller) => {
    feed.get(params.id).reposts.delete(caller.id);
    return {id: params.id};
  });
  on('POST', '/post/v1/report', ({body}, caller) => {
    feed.get(body.entity.id).reporters.add(caller.id);
  });

  get('/post/v1/users/:id', call => ({
    filter_sensitive_content: feed.filtering.has(world.owner(call).id),
  }));
  on('PATCH', '/post/v1/users/:id', call => {
    feed.filtering[call.body.filter_sensitive_content ? 'add' : 'delete'](world.owner(call).id);
  });

  on('POST', '/engagement/v1/engagements', ({body}, caller) =>
    feed.like(seen(caller, body.entity.id), caller.id),
  );
  on('DELETE', '/engagement/v1/engagements', ({body}, caller) => {
    feed.get(body.entity.id).likes.delete(caller.id);
  });
  on('POST', '/engagement/v1/interactions', ({body: {entity, action}}) => {
    if (entity.type !== 'post') return;
    const item = feed.get(entity.id);
    if (action.type === 'view') item.views++;
    else item.clicks.set(action.target, (item.clicks.get(action.target) ?? 0) + 1);
  });

  get('/stream/v2/streamings', call => ({
    results: pageOf(STREAMS, call).map(({nickname, viewers, competition}) => ({
      stream: {
        stream_id: `stream-${nickname}`,
        channel_name: `zelvan_${nickname}`,
        viewers,
        channel_logo: world.pictures.photo(`stream-${nickname}`),
      },
      profile: profileRecord(world, user(playerId(nickname))),
      competition: competition && {name: competition.name},
    })),
  }));

  control.button({
    group: 'Feed',
    label: 'Mention me in a post',
    path: 'feed/mention',
    press({id, nickname}) {
      const body = `Looking for a fifth tonight. @${nickname}, are you in?`;
      feed.write({author: user(playerId('Jun')), body, mentions: [user(id)]});
      return 'Jun has posted. The bell on Home leads there.';
    },
  });
  control.button({
    group: 'Feed',
    label: 'Refuse my next post or comment',
    path: 'feed/refuse',
    press() {
      control.fail({method: 'POST', path: '/post/v1/posts', status: 503});
      return 'It will fail, and its text will come back.';
    },
  });
}
