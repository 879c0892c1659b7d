import isEqual from 'fast-deep-equal';
import {isComplexArrayType, isComplexType} from '#/games/data/modes/values';
import {getLocalizedText, type LocalizedTexts} from '#/l10n/getLocalizedText';

/** One setting of a match, such as the map. */
export interface SettingsNode {
  /** The path of the setting, such as "tree|map". */
  id?: string;
  label?: LocalizedTexts;
  /** The setting with the lowest number is shown first. Settings without a priority are hidden. */
  display?: {priority?: number} | null;
  values?: {value?: unknown; voting_steps?: unknown} | null;
  children?: SettingsTree | null;
}

export type SettingsTree = Record<string, SettingsNode>;

const getPriority = ({display}: SettingsNode) => display?.priority ?? 0;

const flattenTree = (tree?: SettingsTree | null): SettingsNode[] =>
  Object.values(tree ?? {}).flatMap(node => (node ? [node, ...flattenTree(node.children)] : []));

export const getPrioritizedNodes = (tree?: SettingsTree | null): SettingsNode[] =>
  flattenTree(tree)
    .filter(getPriority)
    .sort((a, b) => getPriority(a) - getPriority(b));

export const isPrioritizedNode = (node: SettingsNode): boolean => getPriority(node) > 0;

/** Returns a setting's value as text, or null if this isn't possible, for example for a range. */
export function getSimplifiedValue(
  {values}: SettingsNode,
  {trueValue, falseValue}: {trueValue?: string | null; falseValue?: string | null} = {},
): string | boolean | null {
  const value = values?.value;
  if (Array.isArray(value))
    return (isComplexArrayType(value) ? value.map(({name}) => name) : value).join(', ');
  if (typeof value === 'boolean') return (value ? trueValue : falseValue) || value;
  if (isComplexType(value)) return value.name;
  return value === undefined || typeof value === 'object' ? null : String(value);
}

export const getLabelByLocale = (label?: LocalizedTexts, locale = 'en'): string | null =>
  getLocalizedText(label, locale) || null;

export const getTagFromLabel = (label?: string): string | undefined => label?.split(' ')[0];

/**
 * Whether two nodes have different voting steps but the same value. Returns null if either node has
 * no values.
 */
export function checkOnlyVotingChanged({values: a}: SettingsNode, {values: b}: SettingsNode) {
  return a && b ? isEqual(a.value, b.value) && !isEqual(a.voting_steps, b.voting_steps) : null;
}
