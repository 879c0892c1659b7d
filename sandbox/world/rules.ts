/*
 * Stores the rules of each organizer as lines of text and joins them into one body on request.
 * Shared lines are spread into the lists that need them.
 */
import {HttpError} from '../http';
import {ORGANIZERS} from './story';

const FAIR_PLAY = [
  '# Fair play',
  'No cheats, no exploits, no second accounts. An admin may ask for a recording of any match.',
  '# Being on time',
  'You have **five minutes** to join the server. Whoever is late loses the match.',
];

/**
 * The keys are organizer IDs without the prefix. An organizer with an empty list still has a rules
 * record, whereas an ID missing here leads to a 404.
 */
const RULES_BY_ORGANIZER = {
  [ORGANIZERS.zelvan.id]: [
    'These rules hold in every competition that ZELVAN runs.',
    ...FAIR_PLAY,
    '# Results',
    'The server reports the result. If it is wrong, call an admin from the match room within ten minutes.',
    '# Prizes',
    '- Points are paid within a day.\n- A player who is banned before then gets none.\n- Questions: {website}/help/prizes',
    '# Appeals',
  ],
  [ORGANIZERS.northwind.id]: [
    'The rules of Northwind Events',
    ...FAIR_PLAY,
    '# Voice chat',
    'Speak English in mixed teams, and keep it friendly.',
  ],
  [ORGANIZERS.lantern.id]: ['Be kind, be on time, and say "good game" whatever the score.'],
  [ORGANIZERS.basement.id]: [],
};

/** All hubs and tournaments of an organizer share one set of rules. */
export const getRulesId = (organizerId: string) => `rules-${organizerId}`;

export function getRules(guid: string, websiteUrl: string) {
  // Builds the rules ID of each organizer and compares it, so the format is defined only in
  // `getRulesId`.
  const lines = Object.entries(RULES_BY_ORGANIZER).find(([id]) => getRulesId(id) === guid)?.[1];
  if (!lines) throw new HttpError(404, 'rules_not_found', 'No such rules');
  // Replaces only the first `{website}` in the joined text.
  return {guid, body: lines.join('\n').replace('{website}', websiteUrl)};
}
