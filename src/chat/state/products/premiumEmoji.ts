// Each emoji of a product is a file, such as "123_big_smile.png". Players type the alias
// ":pro_big_smile:", which is replaced by the code ":123_big_smile.png:" when the message is sent.
import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getSetting} from '#/core/config/settings';
import {selectMemberProducts} from './selectors';

export const deriveEmojiProductId = (file: string): string => file.split('_')[0] ?? '';

export const deriveEmojiName = (file: string): string =>
  file.slice(file.indexOf('_') + 1).split('.')[0] ?? '';

export const premiumEmojiStringToEmojiObject = (file: string) => ({
  productId: deriveEmojiProductId(file),
  emojiName: deriveEmojiName(file),
  src: `${getSetting('__EMOJIS_BASE_URL__')}/${encodeURIComponent(file)}`,
});

/** Maps each alias to its code, such as ":pro_big_smile:" to ":123_big_smile.png:". */
export const selectPremiumEmojiNicknameMap = createSelector(
  [selectMemberProducts],
  (products): Record<string, string> =>
    Object.fromEntries(
      products.flatMap(({productNickname, emojis}) =>
        (emojis ?? []).map(file => [`:${productNickname}_${deriveEmojiName(file)}:`, `:${file}:`]),
      ),
    ),
);

export const selectPremiumEmojisPattern = createSelector([selectPremiumEmojiNicknameMap], codes => {
  const aliases = Object.keys(codes).map(alias => alias.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'));
  return aliases.length > 0 ? new RegExp(aliases.join('|'), 'g') : undefined;
});

export function replacePremiumEmojis(text: string, state: RootState): string {
  const pattern = selectPremiumEmojisPattern(state);
  const codes = selectPremiumEmojiNicknameMap(state);
  return pattern ? text.replace(pattern, alias => codes[alias] ?? alias) : text;
}
