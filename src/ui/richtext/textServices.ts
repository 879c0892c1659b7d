import type {ComponentType} from 'react';
import type {ImageSourcePropType} from 'react-native';
import {openOutside} from '#/core/outsideAddresses';

export interface EmojiEntry {
  /** Every text that stands for it. */
  alias: readonly string[];
  src: ImageSourcePropType;
  /** The text that choosing it inserts. */
  text: string;
  displayAliasAtIndex: number;
}

interface TextServices {
  /** Opens a pressed address: in the app where it leads to a screen, else outside. */
  openAddress: (url: string) => unknown;
  /** Until there are emoji, their codes stay text. */
  emojis?: {
    /** Matches the longest alias that a text begins with. */
    regExp: RegExp;
    toEmoji: Readonly<Record<string, EmojiEntry>>;
    Emoji: ComponentType<{src: ImageSourcePropType; height?: number; width?: number}>;
  };
}

/** What texts use of the rooms above this one, which the app plugs in when it starts. */
export const textServices: TextServices = {openAddress: openOutside};
