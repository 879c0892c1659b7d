import type {Drafts} from '#/core/memory/drafts';
import type {RootState} from './rootReducer';

const areTexts = (...values: unknown[]) => values.every(value => typeof value === 'string');
const areLists = (...values: unknown[]) => values.every(Array.isArray);

/** Keeps the records that pass the check. Stored records can be null, although their type can't. */
const filterRecords = <R>(
  records: Record<string, R>,
  isValid: (record: R, key: string) => boolean,
): Record<string, R> =>
  Object.fromEntries(
    Object.entries(records).filter(([key, record]) => record !== null && isValid(record, key)),
  );

const keepTexts = <S extends {entities: Record<string, string>}>(slice: S): S => ({
  ...slice,
  entities: filterRecords(slice.entities, text => areTexts(text)),
});

/** The checks of drafts by the first word of their keys. */
const DRAFT_CHECKS = {
  createTeam: ({name, tag}: Drafts['createTeam']) => areTexts(name, tag),
  lineUp: ({roster, coaches, substitutes}: Drafts[`lineUp ${string}`]) =>
    areLists(roster ?? [], coaches ?? [], substitutes ?? []),
  results: (rounds: Drafts[`results ${string}`]) => areLists(rounds),
  settings: (texts: Drafts[`settings ${string}`]) => areTexts(...Object.values(texts)),
  unsent: ({requestId, body, mentions, references}: Drafts[`unsent ${string}`]) =>
    areTexts(requestId, body) && areLists(mentions, references),
};

const keepValidDrafts = (drafts: Partial<Drafts>): Partial<Drafts> =>
  filterRecords<unknown>(drafts, (draft, key) => {
    const isValid = DRAFT_CHECKS[key.split(' ')[0] as keyof typeof DRAFT_CHECKS];
    return isValid?.(draft as never) ?? true;
  }) as Partial<Drafts>;

/**
 * The persisted slices whose records need a check, because their screens would fail without these
 * fields. Such records come from a version of the app that has stored them in another format.
 */
const FILTERS: {[Name in keyof RootState]?: (slice: RootState[Name]) => RootState[Name]} = {
  awaitedJoinQueues: slice => ({...slice, entity: slice.entity.filter(id => areTexts(id))}),
  currentGame: slice => (areTexts(slice.entity.currentGame) ? slice : {...slice, entity: {}}),
  dominantColor: keepTexts,
  drafts: ({kept, open, sent}) => ({
    kept: keepValidDrafts(kept),
    open: keepValidDrafts(open),
    sent: keepValidDrafts(sent),
  }),
  localMessages: channels =>
    Object.fromEntries(
      Object.entries(channels).map(([channelId, messages]) => [
        channelId,
        filterRecords(messages ?? {}, ({id, channelId, from, body, timestamp}) =>
          areTexts(id, channelId, from, body, timestamp),
        ),
      ]),
    ),
  messageDraft: keepTexts,
  recentSearch: ({friends, globalSearch}) => ({
    friends: friends.filter(Boolean),
    globalSearch: globalSearch.filter(found => found?.item && areTexts(found.profileType)),
  }),
};

/** Removes the records of a stored slice that this version of the app can't show. */
export const removeInvalidRecords = <S>(name: string, slice: S): S =>
  (FILTERS[name as keyof RootState]?.(slice as never) as S | undefined) ?? slice;
