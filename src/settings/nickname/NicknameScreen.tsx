/*
 * Lets premium members change their nickname, and shows a fallback to everyone else. The text
 * comes from the draft or else from the account. It passes the local rules and then a delayed
 * availability check, and `getFormState` merges these results with the eligibility and the last
 * failure into one message and one decision about saving. A successful save ends the draft,
 * updates the stored user and goes back.
 */
import {useEffect, useEffectEvent, useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId, selectCurrentUserNickname} from '#/auth/currentUser/account';
import {getHttpStatus} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {TYPES} from '#/missions/data/memberships/constants';
import {useGetMemberships} from '#/missions/data/memberships/hooks';
import {makeSelectUserPlatformMembershipByType} from '#/missions/data/memberships/selectors';
import {useUpdateUserNicknameViaBenefit} from '#/missions/data/monetization/hooks';
import {useDraft} from '#/navigation/useDraft';
import {ContentFallback} from '#/ui/async/AsyncContent';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {useGoBack} from '#/ui/header/useGoBack';
import {useUpdateUserStore} from '#/users/data/user/hooks';
import {FormField, SettingsForm} from '../shared/SettingsForm';
import {
  useNicknameAvailabilityCheckDebounced,
  useNicknameEligibility,
  useNicknameValidators,
} from './hooks';
import {getFormState, type NicknameForm} from './rules';

/**
 * Made once outside the component, so that every render uses the same selector.
 */
const selectMembership = makeSelectUserPlatformMembershipByType();

export function SettingsNickname() {
  const intl = useIntl();
  const goBack = useGoBack();
  const userId = useAppSelector(selectCurrentUserId);
  const currentNickname = useAppSelector(selectCurrentUserNickname);
  const isPremium = useAppSelector(state =>
    Boolean(selectMembership(state, {membershipType: TYPES.premium.value})),
  );
  // Whether the player is premium is read from the store. This request only tells the fallback
  // below how loading went.
  const memberships = useGetMemberships(undefined);
  const nicknameUpdate = useUpdateUserNicknameViaBenefit();
  const updateUserStore = useUpdateUserStore().dispatchRequest;
  const [draft, setDraft, finishDraft] = useDraft('settings nickname', {keepOnBack: false});
  // A draft with the current nickname would hide later changes from other devices.
  if (draft && draft.nickname === currentNickname) setDraft(undefined);
  // An emptied field stays empty, because `??` keeps the draft's empty string and doesn't fall
  // back to the current nickname.
  const text = draft?.nickname ?? currentNickname ?? '';
  const [failure, setFailure] = useState<NicknameForm['failure']>();
  const validate = useNicknameValidators();
  const validation = validate({nickname: text}).nickname;
  // Passing undefined skips the request for text that already breaks a rule or is the player's own
  // nickname.
  const availability = useNicknameAvailabilityCheckDebounced(
    validation || text === currentNickname ? undefined : text,
  );
  const eligibility = useNicknameEligibility();

  function finish() {
    finishDraft();
    if (userId) updateUserStore({userId, nickname: text});
    goBack();
  }
  // If the request failed but the account has the new nickname, only the response was lost.
  const isSavedDespiteError = Boolean(failure) && text === currentNickname;
  // Gives the effect the latest `finish` without making it a dependency, so the effect runs when
  // the flag changes and not after each render.
  const finishAfterError = useEffectEvent(finish);
  useEffect(() => {
    if (isSavedDespiteError) finishAfterError();
  }, [isSavedDespiteError]);

  // This return must stay below all hooks, because `isPremium` can change between renders and
  // React needs the same hooks each time.
  if (!isPremium) {
    return (
      <ContentFallback
        request={memberships}
        placeholder={<PlaceholderRows count={1} pictureSize={0} />}
        empty={{title: intl.formatMessage(sharedMessages.nicknameCanBeChanged)}}
      />
    );
  }

  const save = () => {
    if (!userId) return;
    setFailure(undefined);
    // The second argument of `then` handles a failed request only. An error thrown inside `finish`
    // wouldn't be shown as a failed save.
    nicknameUpdate
      .dispatchAndWait({nickname: text})
      .then(finish, error => setFailure({status: getHttpStatus(error)}));
  };
  const {message, canSave} = getFormState(
    {text, current: currentNickname, failure, availability, eligibility, validation},
    intl,
  );
  return (
    <SettingsForm canSave={canSave} isSaving={nicknameUpdate.isLoading} onSave={save}>
      <FormField
        label={intl.formatMessage(sharedMessages.nickname)}
        value={text}
        error={message}
        editable={!nicknameUpdate.isLoading}
        onChangeText={nickname => {
          // A rejection such as status 409 blocks saving the same text again. Typing clears it, so
          // the new text can be tried.
          setDraft({nickname});
          setFailure(undefined);
        }}
      />
    </SettingsForm>
  );
}
