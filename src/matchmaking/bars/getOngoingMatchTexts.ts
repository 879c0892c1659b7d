/*
 * Chooses the messages for a match state and leaves their translation to the caller. An undefined
 * state or one without an entry gets the general title.
 */
import {type Message, sharedMessages} from '#/l10n/sharedMessages';
import {MatchState} from '#/matchmaking/data/match/types';

interface StatusTexts {
  title: Message;
  subtitle?: Message;
}

const {matchReady, configuringMatch, timeToConnect, matchVoting, ongoingMatch} = sharedMessages;
const VOTING_TEXTS: StatusTexts = {title: matchVoting};
/**
 * `Ready` has no subtitle, because the status bar shows the connection countdown there.
 */
const TEXTS_BY_STATE: Partial<Record<MatchState, StatusTexts>> = {
  [MatchState.Configuring]: {title: matchReady, subtitle: configuringMatch},
  [MatchState.Ready]: {title: timeToConnect},
  [MatchState.CaptainPick]: VOTING_TEXTS,
  [MatchState.Voting]: VOTING_TEXTS,
};
const DEFAULT_TEXTS: StatusTexts = {title: ongoingMatch};

/** Returns the texts that `OngoingMatchStatusBar` shows while a match is in this state. */
export const getOngoingMatchTexts = (state?: MatchState): StatusTexts =>
  (state && TEXTS_BY_STATE[state]) ?? DEFAULT_TEXTS;
