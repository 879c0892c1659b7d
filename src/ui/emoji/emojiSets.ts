import type {AssetImage} from '#/ui/media/assetImage';

export interface EmojiEntry {
  /** Every text that stands for it. */
  alias: readonly string[];
  src: AssetImage;
  /** The text that choosing it inserts: the alias at `displayAliasAtIndex`. */
  text: string;
  displayAliasAtIndex: number;
}

export interface EmojiSection {
  title: string;
  emoji: readonly EmojiEntry[];
}

const entry = (src: AssetImage, alias: string[], displayAliasAtIndex = 0): EmojiEntry => ({
  alias,
  src,
  text: alias[displayAliasAtIndex] as string,
  displayAliasAtIndex,
});

export const emoji = [
  entry(require('#/assets/images/emoji/grinningFaceWithBigEyes.png'), [
    ':grinning_face:',
    ':grinning_face_with_big_eyes:',
    ':D',
  ]),
  entry(
    require('#/assets/images/emoji/faceWithTearsOfJoy.png'),
    [':face_with_tears_of_joy:', ':joy:'],
    1,
  ),
  entry(require('#/assets/images/emoji/winkingFace.png'), [':winking_face:', ';)']),
  entry(
    require('#/assets/images/emoji/smilingFaceWithSunglasses.png'),
    [':smiling_face_with_sunglasses:', ':sunglasses:'],
    1,
  ),
  entry(
    require('#/assets/images/emoji/smilingFaceWithHeartEyes.png'),
    [':smiling_face_with_heart_eyes:', ':heart_eyes:'],
    1,
  ),
  entry(require('#/assets/images/emoji/slightlySmilingFace.png'), [
    ':slightly_smiling_face:',
    ':)',
  ]),
  entry(require('#/assets/images/emoji/faceWithTongue.png'), [':face_with_tongue:', ':p', ':P']),
  entry(require('#/assets/images/emoji/frowningFace.png'), [':frowning_face:', '>:(', ':(']),
  entry(require('#/assets/images/emoji/cryingFace.png'), [':crying_face:', ":'("]),
  entry(require('#/assets/images/emoji/angryFace.png'), [':angry_face:', ':@']),
  entry(require('#/assets/images/emoji/wave.png'), [':wave:']),
  entry(require('#/assets/images/emoji/okHand.png'), [':ok_hand:']),
  entry(require('#/assets/images/emoji/thumbsUp.png'), [':thumbs_up:']),
  entry(require('#/assets/images/emoji/thumbsDown.png'), [':thumbs_down:']),
  entry(require('#/assets/images/emoji/tiltedFace.png'), [':tilted:', ':@@']),
  entry(require('#/assets/images/emoji/foldedHands.png'), [':folded_hands:', ':pray:'], 1),
  entry(require('#/assets/images/emoji/redHeart.png'), [':red_heart:', ':heart:', '<3'], 1),
  entry(require('#/assets/images/emoji/fire.png'), [':fire:', ':lit:'], 1),
  entry(
    require('#/assets/images/emoji/points1337.png'),
    [':hundred_points:', ':hundred:', ':1337:', ':100:'],
    2,
  ),
  entry(require('#/assets/images/emoji/salt.png'), [':salt:']),
  entry(require('#/assets/images/emoji/yellowCard.png'), [':yellow_card:']),
  entry(require('#/assets/images/emoji/redCard.png'), [':red_card:']),
  entry(require('#/assets/images/emoji/unquenza.png'), [':unquenza:']),
  entry(require('#/assets/images/emoji/quenza.png'), [':quenza:']),
  entry(require('#/assets/images/emoji/popcorn.png'), [':popcorn:']),
  entry(require('#/assets/images/emoji/gg.png'), [':gg:']),
  entry(require('#/assets/images/emoji/ez.png'), [':ez:']),
];

export const zelvanEmoji = [
  entry(require('#/assets/images/emoji/woot.png'), [':woot:']),
  entry(require('#/assets/images/emoji/coolOrsik.png'), [':cool_orsik:']),
  entry(require('#/assets/images/emoji/belto.png'), [':belto:']),
  entry(require('#/assets/images/emoji/orsik.png'), [':orsik:']),
  entry(require('#/assets/images/emoji/mipsa.png'), [':mipsa:']),
  entry(require('#/assets/images/emoji/dadada.png'), [':dadada:']),
  entry(require('#/assets/images/emoji/noob.png'), [':noob:']),
  entry(require('#/assets/images/emoji/smurf.png'), [':smurf:']),
  entry(require('#/assets/images/emoji/cpt.png'), [':cpt:']),
];

export const vantrelEmoji = [
  entry(require('#/assets/images/emoji/vantrelHappy.png'), [':vantrel_happy:']),
  entry(require('#/assets/images/emoji/vantrelMeh.png'), [':vantrel_meh:']),
  entry(require('#/assets/images/emoji/vantrelCrying.png'), [':vantrel_crying:']),
  entry(require('#/assets/images/emoji/vantrelAngry.png'), [':vantrel_angry:']),
];

export const EMOJI_SECTIONS: readonly EmojiSection[] = [
  {title: 'General', emoji},
  {title: 'ZELVAN', emoji: zelvanEmoji},
  {title: 'Vantrel', emoji: vantrelEmoji},
];
