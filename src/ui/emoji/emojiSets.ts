/*
 * Defines the emoji as images with aliases, grouped into titled sections. One factory creates the
 * entries and picks the text to insert from the entry's own aliases. The sections feed the keys of
 * the emoji keyboard as well as the alias lookup, the search and the reaction lookup, so a new
 * entry in a section reaches all of them.
 */
import type {AssetImage} from '#/ui/media/assetImage';

/**
 * `isEmoji` recognizes an entry by its alias array, a non-empty `text`, a truthy `src` and a
 * numeric `displayAliasAtIndex`, so all four must stay filled.
 */
export interface EmojiEntry {
  /** All texts that are displayed as this emoji, e.g. ":heart:" and "<3". */
  alias: readonly string[];
  src: AssetImage;
  /**
   * The text that is inserted when the user chooses the emoji. It is the alias at
   * `displayAliasAtIndex`.
   */
  text: string;
  displayAliasAtIndex: number;
}

export interface EmojiSection {
  /**
   * Also the React key of the section in `EmojiList`, so it must be unique.
   */
  title: string;
  /**
   * Shown in this order. `text` is the React key of an entry, so it must be unique within the
   * section.
   */
  emoji: readonly EmojiEntry[];
}

/**
 * Derives `text` from the aliases, so that the two can't disagree. With
 * [':face_with_tears_of_joy:', ':joy:'] and index 1, `text` is ":joy:". Without an index, it is
 * the first alias. The cast hides that an index outside the array would give undefined, so adjust
 * the index when aliases are moved.
 */
const createEmojiEntry = (
  src: AssetImage,
  alias: string[],
  displayAliasAtIndex = 0,
): EmojiEntry => ({
  alias,
  src,
  text: alias[displayAliasAtIndex] as string,
  displayAliasAtIndex,
});

/**
 * An alias should belong to one entry only, because in the alias lookup a later entry replaces an
 * earlier one with the same alias.
 */
export const emoji = [
  createEmojiEntry(require('#/assets/images/emoji/grinningFaceWithBigEyes.png'), [
    ':grinning_face:',
    ':grinning_face_with_big_eyes:',
    ':D',
  ]),
  createEmojiEntry(
    require('#/assets/images/emoji/faceWithTearsOfJoy.png'),
    [':face_with_tears_of_joy:', ':joy:'],
    1,
  ),
  createEmojiEntry(require('#/assets/images/emoji/winkingFace.png'), [':winking_face:', ';)']),
  createEmojiEntry(
    require('#/assets/images/emoji/smilingFaceWithSunglasses.png'),
    [':smiling_face_with_sunglasses:', ':sunglasses:'],
    1,
  ),
  createEmojiEntry(
    require('#/assets/images/emoji/smilingFaceWithHeartEyes.png'),
    [':smiling_face_with_heart_eyes:', ':heart_eyes:'],
    1,
  ),
  createEmojiEntry(require('#/assets/images/emoji/slightlySmilingFace.png'), [
    ':slightly_smiling_face:',
    ':)',
  ]),
  createEmojiEntry(require('#/assets/images/emoji/faceWithTongue.png'), [
    ':face_with_tongue:',
    ':p',
    ':P',
  ]),
  createEmojiEntry(require('#/assets/images/emoji/frowningFace.png'), [
    ':frowning_face:',
    '>:(',
    ':(',
  ]),
  createEmojiEntry(require('#/assets/images/emoji/cryingFace.png'), [':crying_face:', ":'("]),
  createEmojiEntry(require('#/assets/images/emoji/angryFace.png'), [':angry_face:', ':@']),
  createEmojiEntry(require('#/assets/images/emoji/wave.png'), [':wave:']),
  createEmojiEntry(require('#/assets/images/emoji/okHand.png'), [':ok_hand:']),
  createEmojiEntry(require('#/assets/images/emoji/thumbsUp.png'), [':thumbs_up:']),
  createEmojiEntry(require('#/assets/images/emoji/thumbsDown.png'), [':thumbs_down:']),
  createEmojiEntry(require('#/assets/images/emoji/tiltedFace.png'), [':tilted:', ':@@']),
  createEmojiEntry(
    require('#/assets/images/emoji/foldedHands.png'),
    [':folded_hands:', ':pray:'],
    1,
  ),
  createEmojiEntry(
    require('#/assets/images/emoji/redHeart.png'),
    [':red_heart:', ':heart:', '<3'],
    1,
  ),
  createEmojiEntry(require('#/assets/images/emoji/fire.png'), [':fire:', ':lit:'], 1),
  createEmojiEntry(
    require('#/assets/images/emoji/points1337.png'),
    [':hundred_points:', ':hundred:', ':1337:', ':100:'],
    2,
  ),
  createEmojiEntry(require('#/assets/images/emoji/salt.png'), [':salt:']),
  createEmojiEntry(require('#/assets/images/emoji/yellowCard.png'), [':yellow_card:']),
  createEmojiEntry(require('#/assets/images/emoji/redCard.png'), [':red_card:']),
  createEmojiEntry(require('#/assets/images/emoji/unquenza.png'), [':unquenza:']),
  createEmojiEntry(require('#/assets/images/emoji/quenza.png'), [':quenza:']),
  createEmojiEntry(require('#/assets/images/emoji/popcorn.png'), [':popcorn:']),
  createEmojiEntry(require('#/assets/images/emoji/gg.png'), [':gg:']),
  createEmojiEntry(require('#/assets/images/emoji/ez.png'), [':ez:']),
];

/**
 * A separate array, because `isZelvanEmoji` checks a text against exactly these entries.
 */
export const zelvanEmoji = [
  createEmojiEntry(require('#/assets/images/emoji/woot.png'), [':woot:']),
  createEmojiEntry(require('#/assets/images/emoji/coolOrsik.png'), [':cool_orsik:']),
  createEmojiEntry(require('#/assets/images/emoji/belto.png'), [':belto:']),
  createEmojiEntry(require('#/assets/images/emoji/orsik.png'), [':orsik:']),
  createEmojiEntry(require('#/assets/images/emoji/mipsa.png'), [':mipsa:']),
  createEmojiEntry(require('#/assets/images/emoji/dadada.png'), [':dadada:']),
  createEmojiEntry(require('#/assets/images/emoji/noob.png'), [':noob:']),
  createEmojiEntry(require('#/assets/images/emoji/smurf.png'), [':smurf:']),
  createEmojiEntry(require('#/assets/images/emoji/cpt.png'), [':cpt:']),
];

export const vantrelEmoji = [
  createEmojiEntry(require('#/assets/images/emoji/vantrelHappy.png'), [':vantrel_happy:']),
  createEmojiEntry(require('#/assets/images/emoji/vantrelMeh.png'), [':vantrel_meh:']),
  createEmojiEntry(require('#/assets/images/emoji/vantrelCrying.png'), [':vantrel_crying:']),
  createEmojiEntry(require('#/assets/images/emoji/vantrelAngry.png'), [':vantrel_angry:']),
];

/**
 * Sets the order of the sections in the keyboard and of search results, e.g. ":crying" finds
 * ":crying_face:" before ":vantrel_crying:".
 */
export const EMOJI_SECTIONS: readonly EmojiSection[] = [
  {title: 'General', emoji},
  {title: 'ZELVAN', emoji: zelvanEmoji},
  {title: 'Vantrel', emoji: vantrelEmoji},
];
