/*
 * Maps the sound ids to the message keys of their names. The type check requires a valid key for
 * every sound, so a new sound needs an entry here.
 */
import type {MatchingSound} from '#/auth/session/types';
import type {MessageKey} from '#/l10n/sharedMessages';

export const matchingSoundLabels = {
  'found-tone': 'soundFoundTone',
  'found-tone-silly': 'soundFoundToneSilly',
  'large-crowd': 'soundLargeCrowd',
  'lone-wolf-howling': 'soundLoneWolfHowling',
  'radio-impact-swirl': 'soundRadioImpactSwirl',
  'thunder-clap': 'soundThunderClap',
  'whoosh-whip': 'soundWhooshWhip',
} as const satisfies Record<MatchingSound, MessageKey>;
