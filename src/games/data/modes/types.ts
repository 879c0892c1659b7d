import type {LocalizedTexts} from '#/l10n/getLocalizedText';

/** The types of matches: a free-for-all, or a match of two factions. */
export const GameModeType = {Ffa: 'ffa', TwoFactions: '2Factions'} as const;
export type GameModeType = (typeof GameModeType)[keyof typeof GameModeType];

/** In each step of a vote on maps or server locations, an option is picked or dropped. */
export const VotingStep = {Pick: 'pick', Drop: 'drop'} as const;
export type VotingStep = (typeof VotingStep)[keyof typeof VotingStep];

/** The types of values that a game mode's settings can have. */
export const DataType = {
  String: 'string',
  Integer: 'integer',
  IntegerRange: 'integer_range',
  IntegerMinMax: 'integer_min_max',
  StringList: 'string_list',
  IntegerList: 'integer_list',
  Boolean: 'boolean',
  Complex: 'complex',
  ComplexList: 'complex_list',
  PlayerList: 'player_list',
  Float: 'float',
  FloatList: 'float_list',
  FloatRange: 'float_range',
  FloatMinMax: 'float_min_max',
} as const;
export type DataType = (typeof DataType)[keyof typeof DataType];

export const VerificationOperator = {
  Equal: 'equal',
  LengthGreater: 'length_greater',
  Greater: 'greater',
  GreaterOrEqual: 'greater_or_equal',
  Lesser: 'lesser',
  LesserOrEqual: 'lesser_or_equal',
} as const;
export type VerificationOperator = (typeof VerificationOperator)[keyof typeof VerificationOperator];

/** An object with a name to show, such as a map. */
export interface ComplexValue {
  name: string;
}

export interface GameModeRecord {
  id: string;
  overview?: {label?: LocalizedTexts | null} | null;
}
