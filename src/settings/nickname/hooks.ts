/*
 * Connects the nickname rules to React, the store and the server. The local rules run at once, the
 * availability check waits for a pause in typing, and the membership summaries tell whether a
 * change is allowed yet. Each hook reports problems as translated text, which the screen passes on
 * to `getFormState`.
 */
import {useEffect, useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useDebounce} from '#/core/hooks/useDebounce';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useGetUserMembershipSummaries} from '#/missions/data/summaries/hooks';
import {getNicknameAvailability} from '#/users/data/user/api';
import {getNextChangeMessage, validateNickname} from './rules';

const CHECK_DELAY_MS = 400;

export function useNicknameValidators() {
  const intl = useIntl();
  return ({nickname}: {nickname?: string}): {nickname?: string} => {
    const message = validateNickname(nickname, intl);
    return message ? {nickname: message} : {};
  };
}

/**
 * Any status other than 'AVAILABLE' counts as taken. A failed request rejects, so callers must
 * handle that.
 */
export const isNicknameAvailable = async (nickname: string): Promise<boolean> =>
  (await getNicknameAvailability({nickname})).data.status === 'AVAILABLE';

/**
 * When the player stops typing, checks whether the nickname is available. Returns an error message
 * if the nickname is taken.
 */
export function useNicknameAvailabilityCheckDebounced(
  text: string | undefined,
): string | undefined {
  const {formatMessage} = useIntl();
  // Keeps nicknames instead of one flag, so a late answer for "Bob" can't mark "Bobby" as taken.
  const [takenNicknames, setTakenNicknames] = useState<readonly string[]>([]);
  const check = useDebounce((nickname: string) => {
    isNicknameAvailable(nickname).then(
      isAvailable =>
        setTakenNicknames(previous =>
          isAvailable ? previous.filter(other => other !== nickname) : [...previous, nickname],
        ),
      () => {}, // Ignore a failed check, because saving also detects a taken nickname.
    );
  }, CHECK_DELAY_MS);
  // The cleanup cancels the waiting check when the text changes or the screen closes. `check` must
  // stay the same function between renders, or each render would restart the delay.
  useEffect(() => {
    if (text) check(text);
    return check.cancel;
  }, [text, check]);
  return text && takenNicknames.includes(text)
    ? formatMessage(sharedMessages.errorNicknameUnavailable)
    : undefined;
}

/**
 * Returns undefined until the summaries have loaded, so the form isn't blocked in the meantime.
 */
export function useNicknameEligibility(): string | undefined {
  const userId = useAppSelector(selectCurrentUserId);
  const {data} = useGetUserMembershipSummaries(() => ({userId: skipIfMissing(userId)}));
  return getNextChangeMessage(data, useIntl());
}
