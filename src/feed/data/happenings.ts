/*
 * Translates two families of Redux actions, the legacy ones of `socialActions` and the commands of
 * `postRequests`, into one vocabulary of feed events. Each event is a table from action type to a
 * reader, which turns that action's payload and meta into a common form. `caseWriter` turns such a
 * table into reducer cases, so that a state change is written once and runs for either family.
 * Most tables for successful calls come from `answered`, and the others are written by hand
 * because their actions differ more or because they have no command.
 */
import type {Draft} from '@reduxjs/toolkit';
import type {OfRequest} from '#/core/requests/overtaking';
import type {RequestCommand} from '#/core/requests/types';
import {normalizeOwnProfiles, normalizeReposters} from './normalize';
import {postRequests as next} from './postRequests';
import * as legacy from './socialActions';
import type {Engagement, OfComment} from './types';

// biome-ignore lint/suspicious/noExplicitAny: payload and meta have the form of their action type
type Read<Told> = (payload: any, meta: any) => Told;

/** Something that happens to the feed: how to read it from each type of action that tells of it. */
type Happening<Told> = Record<string, Read<Told>>;

/** Writes the cases of a slice's reducer for a happening, whichever action tells of it. */
export const caseWriter =
  <State>() =>
  <Told>(happening: Happening<Told>, change: (state: Draft<State>, told: Told) => unknown) =>
    Object.fromEntries(
      Object.entries(happening).map(([type, read]) => [
        type,
        (state: Draft<State>, payload: unknown, meta: unknown) =>
          change(state, read(payload, meta)),
      ]),
    );

/**
 * Passes a value through unchanged. The cast to `never` makes it assignable to whatever type a
 * table expects, so the compiler doesn't check these readers.
 */
const same = (value: unknown) => value as never;

/** Names a call of either kind as commands do. */
const callOf = (meta: Partial<OfRequest['meta']> & {requestId?: unknown}): OfRequest => ({
  meta: {request: {id: meta.request?.id ?? String(meta.requestId)}},
});

/** A call has succeeded. Its legacy action is read into the form of its command's. */
function answered<Args, Answer, LegacyArgs extends unknown[], LegacyAnswer>(
  family: legacy.Family<LegacyArgs, LegacyAnswer>,
  command: RequestCommand<Args, Answer>,
  {
    args = (...all) => same(all[0]),
    answer = same,
  }: {
    /**
     * `NoInfer` lets the types come from `family` and `command` alone, so a converter that doesn't
     * fit them is a type error instead of widening them.
     */
    args?: (...all: NoInfer<LegacyArgs>) => NoInfer<Args>;
    answer?: (payload: NoInfer<LegacyAnswer>) => NoInfer<Answer>;
  } = {},
): Happening<{args: Args; answer: Answer} & OfRequest> {
  // The legacy reader does the converting, because the command's form is the common one.
  return {
    // Legacy calls keep their positional parameters in `meta.parameters`. Without a converter, the
    // first parameter is taken as the whole args object and any others are dropped.
    [family.SUCCESS]: (body, meta) => ({
      args: args(...meta.parameters),
      answer: answer(body),
      ...callOf(meta),
    }),
    // A command already carries a single args object and the mapped response, so neither converter
    // is applied here.
    [command.success.type]: (body, meta) => ({
      args: meta.request.args,
      answer: body,
      ...callOf(meta),
    }),
  };
}

/**
 * Legacy pages are wrapped in `results`, whereas the command's payload is the page itself, or null
 * if it is empty.
 */
const PAGE = {answer: <Results>({results}: {results: Results}) => results};
/**
 * Turns the legacy call's bare ID into the command's args: `'p1'` becomes `{postId: 'p1'}`.
 */
const OF_POST = {args: (postId: string) => ({postId})};
/**
 * The order of the parameters matters: `('p1', 'c1')` becomes `{postId: 'p1', commentId: 'c1'}`.
 */
const OF_COMMENT = {args: (postId: string, commentId: string): OfComment => ({postId, commentId})};
/**
 * Reads what a command was called with and ignores its response. As a `Read<never>`, it fits a
 * happening of any type.
 */
const commandArgs: Read<never> = (_, meta) => same(meta.request.args);
/**
 * The legacy counterpart of `commandArgs`.
 */
const firstArgument: Read<never> = (_, meta) => same(meta.parameters[0]);

/** Posts or comments are asked for. */
export const asked: Happening<OfRequest> = Object.fromEntries(
  [
    ...[legacy.fetchPosts, legacy.fetchPost, legacy.fetchComments].map(({REQUEST}) => REQUEST),
    ...[next.getPosts, next.getPost, next.getComments].map(({request}) => request.type),
  ].map(type => [type, (_, meta) => callOf(meta)]),
);

export const postsFetched = answered(legacy.fetchPosts, next.getPosts, PAGE);
/**
 * The command expects `{id}` rather than `{postId}`, so `OF_POST` doesn't fit here. Both answers
 * are a single normalized post and need no converter.
 */
export const postFetched = answered(legacy.fetchPost, next.getPost, {args: id => ({id})});
export const postCreated = answered(legacy.createPost, next.createPost);
export const postRemoved = answered(legacy.removePost, next.removePost, OF_POST);
export const postPinned = answered(legacy.pinPost, next.pinPost, OF_POST);
export const postUnpinned = answered(legacy.unpinPost, next.unpinPost, OF_POST);
export const reported = answered(legacy.reportPost, next.reportPost);
export const marked = answered(
  legacy.changePostObjectionableStatus,
  next.changePostObjectionableStatus,
);

export const commentsFetched = answered(legacy.fetchComments, next.getComments, PAGE);
export const commentCreated = answered(legacy.createComment, next.createComment);
export const commentRemoved = answered(legacy.removeComment, next.removeComment, OF_COMMENT);
export const commentPinned = answered(legacy.pinComment, next.pinComment, OF_COMMENT);
export const commentUnpinned = answered(legacy.unpinComment, next.unpinComment, OF_COMMENT);
export const commentHidden = answered(
  legacy.changeCommentVisibilityStatus,
  next.changeCommentVisibilityStatus,
);

/** Counts when it is sent, and again when it is accepted: a page may have undone it meanwhile. */
export const engaged: Happening<Engagement> = {
  // On a legacy request, the parameters are the payload itself. On success or failure they are in
  // `meta.parameters`, so those types need `firstArgument`.
  [legacy.engagement.REQUEST]: ([engagement]) => engagement,
  [legacy.engagement.SUCCESS]: firstArgument,
  [next.createEngagement.request.type]: commandArgs,
  [next.createEngagement.success.type]: commandArgs,
};
/**
 * A failed engagement belongs here because it was already counted when it was sent. A failed
 * deletion isn't listed, as nothing was changed for it beforehand.
 */
export const disengaged: Happening<Engagement> = {
  [legacy.engagement.FAILURE]: firstArgument,
  [legacy.deleteEngagement.SUCCESS]: firstArgument,
  [next.createEngagement.failure.type]: commandArgs,
  [next.deleteEngagement.success.type]: commandArgs,
};

/**
 * The legacy action carries the repost as its payload, while the command's payload is the server's
 * response, so the repost is read from its args.
 */
export const reposted: Happening<legacy.Reposted> = {
  [legacy.repostSuccess.type]: same,
  [next.repost.success.type]: commandArgs,
};
export const repostRemoved: Happening<legacy.Reposted> = {
  [legacy.deleteRepostSuccess.type]: same,
  [next.removeRepost.success.type]: commandArgs,
};
export const repostersFetched: Happening<{
  postId: string;
  reposters: ReturnType<typeof normalizeReposters>;
}> = {
  // The legacy payload already has the normalized form, so it is passed on as it is.
  [legacy.fetchEngagementProfiles.SUCCESS]: (reposters, meta) => ({
    postId: meta.parameters[0].post_id,
    reposters,
  }),
  // `postRequests` gives this request no mapping, so the raw response is normalized here.
  [next.getEngagementProfiles.success.type]: (body, meta) => ({
    postId: meta.request.args.post_id,
    reposters: normalizeReposters(body),
  }),
};

/**
 * As with the reposters, the legacy payload is already normalized and the command's is raw.
 */
export const ownProfilesFetched: Happening<ReturnType<typeof normalizeOwnProfiles>> = {
  [legacy.fetchProfilesV2.SUCCESS]: same,
  [next.getCreatorProfiles.success.type]: normalizeOwnProfiles,
};
/**
 * The payload is the list of post IDs itself.
 */
export const postsDropped: Happening<string[]> = {[legacy.deletePosts.type]: same};
export const filterChanged: Happening<{filterSensitiveContent: boolean}> = {
  [legacy.changeFilterSensitiveContentSetting.SUCCESS]: firstArgument,
};
