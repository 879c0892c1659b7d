/*
 * Serves the social feed: profiles, posts, comments, reposts, likes, reports and a list of
 * streams. Almost every route goes through `createHandler`, which authenticates the caller before
 * the body is built, and then reads or changes the shared `world.feed`. Items come from
 * `feed.get`, or from `requireVisibleItem` where the caller must be able to see them. Updates and
 * deletions check the caller's rights before they touch the item. Two control buttons at the end
 * create feed situations by hand.
 */
import type {Control} from '../control';
import {type ApiRequest, type Handler, HttpError, type Router} from '../http';
import type {FeedEntry} from '../world/feed/feed';
import {
  type FeedItem,
  type ItemContent,
  type ProfileRef,
  type Reference,
  toUserRef,
} from '../world/feed/item';
import {toFeedEntry, toItemRecord, toProfileRecord, toStatsRecord} from '../world/feed/records';
import type {Player} from '../world/players';
import {getPlayerId, HUBS, TOURNAMENTS} from '../world/story';
import type {World} from '../world/world';
import {getPage} from './getPage';
import {getFileUrl} from './upload';

const PAGE_SIZE = 20;

/**
 * The last entry has no competition, so the stream route also covers a stream outside any hub or
 * tournament.
 */
const STREAMS = [
  {nickname: 'Velvetine', viewers: 12_840, competition: TOURNAMENTS.grandMasters},
  {nickname: 'Harrow', viewers: 2_315, competition: HUBS.openLeague},
  {nickname: 'dusklight', viewers: 486, competition: HUBS.nightOwls},
  {nickname: 'sixpence', viewers: 37, competition: undefined},
] as const;

/** Returns the page before or after the time in `offset`, such as "[lt]1700000000000". */
function getPageByTime(list: FeedEntry[], {query}: ApiRequest): FeedEntry[] {
  // A missing or malformed offset leaves `operator` undefined, and the page then starts at the top
  // of the list. With "[lt]1700000000000", only entries with a smaller time stay; an entry at
  // exactly that time is left out in both directions.
  const [, operator, limit] = /^\[(lt|gt)\](\d+)$/.exec(query.get('offset') ?? '') ?? [];
  const isBeyondOffset = ({time}: FeedEntry) =>
    operator === 'lt' ? time < Number(limit) : time > Number(limit);
  // The limit comes after the filter, so a page is full whenever enough entries lie beyond the
  // offset.
  return (operator ? list.filter(isBeyondOffset) : list).slice(
    0,
    Number(query.get('limit') ?? PAGE_SIZE),
  );
}

function requireAllowed(isAllowed: boolean): void {
  if (!isAllowed) throw new HttpError(403, 'forbidden', 'You may not do this');
}

export function addPostsService(router: Router, world: World, control: Control): void {
  const {feed} = world;
  // The `?? {}` gives routes that return nothing, such as the report route, an empty object as
  // their body.
  const createHandler =
    (createBody: (request: ApiRequest, caller: Player) => unknown): Handler =>
    request => ({body: createBody(request, world.authenticate(request)) ?? {}});
  const toRecord = (caller: Player, item: FeedItem) =>
    toItemRecord(world, caller, toFeedEntry(item));
  // `total_count` is passed in because `list` holds just one page and can't tell how many entries
  // there are.
  const createPage = (caller: Player, list: FeedEntry[], total_count: number) => ({
    results: list.map(entry => toItemRecord(world, caller, entry)),
    total_count,
  });

  // Answers 404 instead of 403, so the reply doesn't tell the caller that an invisible item
  // exists.
  function requireVisibleItem(caller: Player, id?: string): FeedItem {
    const item = feed.get(id);
    if (!feed.canSee(caller, item)) throw new HttpError(404, 'post_not_found', 'No such post');
    return item;
  }

  // Shared by posts and comments. The right to act as the author is checked first, so a refused
  // caller never gets as far as the file lookup below.
  function parseContent(request: ApiRequest, caller: Player, author: ProfileRef): ItemContent {
    requireAllowed(feed.canActAs(caller, author));
    const {body = '', mentions = [], references = []} = request.body;
    // An upload is sent as a file id, which must be found in `world.files` before it becomes a
    // URL. Other types keep the URL they were sent with.
    const toReference = ({type, id, url}: {type: string; id: string; url: string}): Reference =>
      type === 'upload'
        ? {type: 'image_upload', url: getFileUrl(request, world.files.read(id).id)}
        : {type: 'embed', url};
    return {
      author,
      body,
      mentions: mentions.map((profile: ProfileRef) => toProfileRecord(world, profile)),
      references: references.map(toReference),
    };
  }

  const addGetRoute = (path: string, createBody: Parameters<typeof createHandler>[0]) =>
    router.get(path, createHandler(createBody));
  const addRoute = (
    method: string,
    path: string,
    createBody: Parameters<typeof createHandler>[0],
  ) => router.addRoute(method, path, createHandler(createBody));
  // This is the path of a single post, which the stats, comment and repost routes extend. The HTTP
  // method is the string 'POST'.
  const POST = '/post/v1/posts/:id';

  addGetRoute('/post/v2/profiles', (_, caller) => ({
    results: feed.getOwnProfiles(caller).map(profile => ({
      ...toProfileRecord(world, profile),
      can_post: true,
      can_comment: true,
      can_like: true,
      can_repost: true,
      can_stats: true,
      is_blacklisted: false,
    })),
    zelvan_admin: feed.isAdmin(caller),
  }));

  addGetRoute('/post/v1/posts', (request, caller) => {
    const profileId = request.query.get('profile_id') ?? undefined;
    const allEntries = feed.getEntries(caller, profileId);
    const page = getPageByTime(allEntries, request);
    // The first page of a profile always contains its pinned post, even if the post is old.
    const isFirst = profileId && !request.query.has('offset');
    // `includes` compares objects, which works because `page` holds the same entry objects as
    // `allEntries`. If the pinned post is 25th of 30, the default first page has 21 entries with
    // the pinned one on top. If it is already among the first 20, it keeps its place.
    const pinned = allEntries.filter(
      entry =>
        isFirst &&
        entry.item.isPinned &&
        entry.item.author.id === profileId &&
        !page.includes(entry),
    );
    return createPage(caller, [...pinned, ...page], allEntries.length);
  });
  addGetRoute('/post/v1/posts/count', ({query}) => ({
    count: feed.getPostsByProfile(query.get('profile_id') ?? '').length,
  }));
  addRoute('POST', '/post/v1/posts', (request, caller) =>
    toRecord(caller, feed.publish(parseContent(request, caller, request.body.profile))),
  );
  addGetRoute(POST, ({params}, caller) => toRecord(caller, requireVisibleItem(caller, params.id)));
  addGetRoute(`${POST}/stats`, ({params}, caller) => {
    const item = feed.get(params.id);
    requireAllowed(feed.canActAs(caller, item.author) || feed.isAdmin(caller));
    return toStatsRecord(item);
  });

  // Serves posts and comments alike: a `commentId` in the path wins over the post's id.
  function updateItem({params, body}: ApiRequest, caller: Player) {
    const item = feed.get(params.commentId ?? params.id);
    const isSensitivityChange = 'objectionable' in body;
    // Only admins may change the sensitivity. For other changes to a comment, the author of the
    // post above it decides, not the author of the comment.
    requireAllowed(
      isSensitivityChange
        ? feed.isAdmin(caller)
        : feed.canActAs(caller, (item.parent ?? item).author),
    );
    // The `in` checks tell a field that was sent as false from one that was left out, so a request
    // changes only what it names.
    if (isSensitivityChange) item.isSensitive = body.objectionable;
    if ('pin' in body) feed.pin(item, body.pin);
    // Every status other than 'hidden' makes the item visible again.
    if ('status' in body) item.isHidden = body.status === 'hidden';
    return toRecord(caller, item);
  }
  // Here the item's own author counts, unlike in `updateItem`: the author of a post can hide
  // somebody else's comment but not delete it.
  function deleteItem({params}: ApiRequest, caller: Player) {
    const item = feed.get(params.commentId ?? params.id);
    requireAllowed(feed.canActAs(caller, item.author) || feed.isAdmin(caller));
    feed.remove(item);
    // For a comment, `profile` refers to the post it was written under. A post has no parent and
    // so no such reference.
    return {id: item.id, profile: item.parent && {id: item.parent.id, type: 'post'}};
  }
  for (const path of [POST, `${POST}/comments/:commentId`]) {
    addRoute('PATCH', path, updateItem);
    addRoute('DELETE', path, deleteItem);
  }

  addGetRoute(`${POST}/comments`, (request, caller) => {
    // Hidden comments are returned too, because the app itself filters them.
    const allEntries = requireVisibleItem(caller, request.params.id).comments.filter(
      item => item.isHidden || feed.canSee(caller, item),
    );
    return createPage(
      caller,
      getPageByTime(allEntries.map(toFeedEntry), request),
      allEntries.length,
    );
  });
  // The content is parsed before the post is looked up, so a caller who may not act as the creator
  // gets the 403 even if the post is invisible too.
  addRoute('POST', `${POST}/comments`, (request, caller) => {
    const content = parseContent(request, caller, request.body.creator);
    return toRecord(caller, feed.publish(content, requireVisibleItem(caller, request.params.id)));
  });

  // Players can repost only as themselves, even if they may act as other profiles.
  addRoute('POST', `${POST}/repost`, ({params, body}, caller) => {
    requireAllowed(body.profile.id === caller.id);
    feed.repost(requireVisibleItem(caller, params.id), toUserRef(caller.id));
    return {id: params.id};
  });
  // Undoing a repost needs no visibility check, so it still works after the post was hidden.
  addRoute('DELETE', `${POST}/repost`, ({params}, caller) => {
    feed.get(params.id).reposts.delete(caller.id);
    return {id: params.id};
  });
  addRoute('POST', '/post/v1/report', ({body}, caller) => {
    feed.get(body.entity.id).reporters.add(caller.id);
  });

  addGetRoute('/post/v1/users/:id', request => ({
    filter_sensitive_content: feed.sensitiveContentFilterIds.has(world.authorizeOwner(request).id),
  }));
  addRoute('PATCH', '/post/v1/users/:id', request => {
    // The flag picks the method to call on the set: true adds the user's id and false deletes it.
    feed.sensitiveContentFilterIds[request.body.filter_sensitive_content ? 'add' : 'delete'](
      world.authorizeOwner(request).id,
    );
  });

  addRoute('POST', '/engagement/v1/engagements', ({body}, caller) =>
    feed.like(requireVisibleItem(caller, body.entity.id), caller.id),
  );
  addRoute('DELETE', '/engagement/v1/engagements', ({body}, caller) => {
    feed.get(body.entity.id).likes.delete(caller.id);
  });
  // Only posts are counted. A view raises one counter, while every other action is counted per
  // target: the first click on a target stores 1, the second 2.
  addRoute('POST', '/engagement/v1/interactions', ({body: {entity, action}}) => {
    if (entity.type !== 'post') return;
    const item = feed.get(entity.id);
    if (action.type === 'view') item.views++;
    else item.clicks.set(action.target, (item.clicks.get(action.target) ?? 0) + 1);
  });

  addGetRoute('/stream/v2/streamings', request => ({
    results: getPage(STREAMS, request).map(({nickname, viewers, competition}) => ({
      stream: {
        stream_id: `stream-${nickname}`,
        channel_name: `zelvan_${nickname}`,
        viewers,
        channel_logo: world.pictures.getPhotoUrl(`stream-${nickname}`),
      },
      profile: toProfileRecord(world, toUserRef(getPlayerId(nickname))),
      competition: competition && {name: competition.name},
    })),
  }));

  control.addButton({
    group: 'Feed',
    label: 'Mention me in a post',
    path: 'feed/mention',
    press({id, nickname}) {
      const body = `Looking for a fifth tonight. @${nickname}, are you in?`;
      feed.publish({author: toUserRef(getPlayerId('Jun')), body, mentions: [toUserRef(id)]});
      return 'Jun has mentioned you in a post. Press the bell on Home to find it.';
    },
  });
  control.addButton({
    group: 'Feed',
    label: 'Make my next post or comment fail',
    path: 'feed/refuse',
    // Pressing only registers the fault; the 503 is meant for a later request.
    press() {
      control.addFault({method: 'POST', path: '/post/v1/posts', status: 503});
      return 'Your next post or comment will fail, and the form will keep its text.';
    },
  });
}
