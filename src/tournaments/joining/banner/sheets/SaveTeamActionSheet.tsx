/*
 * Offers the captain of a temporary team a sheet in which to name the team and convert it into a
 * lasting one. The outer component decides whether the offer applies, the button component owns
 * the sheet and the request, and the form in the footer holds the typed name until it is
 * submitted. After a successful conversion the sheet closes, the team's page opens if this screen
 * is still focused, and a toast confirms the result.
 */
import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {Keyboard, Pressable} from 'react-native';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectFeatureFlagValue} from '#/core/flags/selectors';
import {getErrorMessage} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useConvertTemporaryTeam} from '#/teams/data/hooks';
import {selectName} from '#/tournaments/data/championship/selectors';
import {WideButton} from '#/ui/buttons/WideButton';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import InputField from '#/ui/inputs/InputField';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';
import Divider from '#/ui/surfaces/Divider';
import Text from '#/ui/text/Text';
import TextBlock from '#/ui/text/TextBlock';
import {themeProps} from '#/ui/theme/styled';
import {alert, sizing} from '#/ui/theme/tokens';
import {Bullet, Column, MutedText, PanelButton, Row} from '../../layout';
import {BannerSheet, useBannerSheet} from '../BannerSheet';
import {useTeamBanner} from '../context';
import {NamedMemberAvatar} from '../PanelAvatar';
import {useTeamDialogs} from './useTeamDialogs';

/**
 * Used for both the hint above the field and the limit of the field itself, so the two can't
 * disagree. Spaces at the ends count while typing, although they are trimmed before saving.
 */
const MAX_NAME_LENGTH = 15;
/**
 * Allows spaces, unaccented Latin letters, digits, underscores and hyphens: "Team_1" matches,
 * "Équipe" doesn't. The star also accepts an empty name, so the untouched field shows no error;
 * `save` handles that case.
 */
const NAME_PATTERN = /^[ a-zA-Z0-9_-]*$/;
/**
 * These are keys of `sharedMessages`, shown in this order. `as const` keeps their literal types,
 * without which they couldn't be used to index the messages.
 */
const BENEFITS = [
  'keepTrackOfYourTeamData',
  'expandTheTeamByAddingFriends',
  'joinAnyMatchmakingOrTournamentsWithFriends',
] as const;

/** After a tournament, lets the captain keep the temporary team that was created for it. */
export function SaveTeamActionSheet() {
  const {team} = useTeamBanner();
  const userId = useAppSelector(selectCurrentUserId);
  const isEnabled = useAppSelector(state =>
    selectFeatureFlagValue(state, {flagCode: 'MOBILE_CONVERT_TEAM'}),
  );
  // The hooks for the sheet and the request live in a separate component, so they run only for a
  // captain who can use them. Once `team` no longer has the temporary status, the button
  // disappears together with its sheet.
  return isEnabled && team?.status === 'TEMPORARY' && team.leader === userId ? (
    <SaveTeamButton id={team.guid} />
  ) : null;
}

function SaveTeamButton({id}: {id: string}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {championshipId, currentRoster, setCurrentBottomSheet, closeBottomSheet} = useTeamBanner();
  const tournamentName = useAppSelector(state => selectName(state, {championshipId}));
  const sheet = useBannerSheet('saveTeam');
  const {dispatchAndWait, isLoading} = useConvertTemporaryTeam();
  const dialogs = useTeamDialogs();
  const resultToasts = useResultToasts();
  const nameYourTeamText = formatMessage(sharedMessages.nameYourTeam);

  // The form passes a trimmed name, so a name made only of spaces arrives here as an empty string
  // and leads to the alert instead of a request.
  async function save(teamName: string) {
    if (!teamName)
      return dialogs.showAlert(
        nameYourTeamText,
        formatMessage(sharedMessages.youNeedToNameYourTeam),
      );
    // The request is started first and then handed to `waitForSuccess`, whose callback turns an
    // error into a toast. The toast prefers the message found in the error and falls back to a
    // general one.
    const request = dispatchAndWait({id, teamName});
    const isSaved = await waitForSuccess(request, error =>
      resultToasts.showFailure(
        getErrorMessage(error) ?? formatMessage(sharedMessages.somethingWentWrong),
      ),
    );
    // After a failure the sheet stays open, so the captain can change the name and try again.
    if (!isSaved) return;
    closeBottomSheet();
    // Don't open the team's page if the player has opened another screen in the meantime.
    if (navigation.isFocused()) navigation.navigate('Team', {id});
    // This is outside the focus check on purpose: a player who has moved to another screen isn't
    // taken away from it, but still learns that the team was saved.
    resultToasts.showSuccess(formatMessage(sharedMessages.teamConverted));
  }

  return (
    <>
      <PanelButton onPress={() => setCurrentBottomSheet('saveTeam')}>
        {formatMessage(sharedMessages.saveTeam)}
      </PanelButton>
      <BannerSheet
        {...sheet}
        title={formatMessage(sharedMessages.convertAndSaveTeam)}
        footer={<TeamNameForm isSaving={isLoading} onSave={save} onCancel={closeBottomSheet} />}
      >
        <Pressable accessible={false} tabIndex={-1} onPress={Keyboard.dismiss}>
          <Column style={{gap: sizing(3)}}>
            <MutedText numberOfLines={1}>
              {formatMessage(sharedMessages.tournament)}:{' '}
              <Text weight="bold">{tournamentName}</Text>
            </MutedText>
            <MutedText>{formatMessage(sharedMessages.youPlayedWith)}:</MutedText>
            <Row>
              {currentRoster?.map(member => (
                <NamedMemberAvatar key={member.id} {...member} />
              ))}
            </Row>
            <Divider />
            <MutedText>{formatMessage(sharedMessages.convertYourTeamTo)}:</MutedText>
            {BENEFITS.map(benefit => (
              <Bullet key={benefit}>
                <Text>{formatMessage(sharedMessages[benefit])}</Text>
              </Bullet>
            ))}
          </Column>
        </Pressable>
      </BannerSheet>
    </>
  );
}

interface TeamNameFormProps {
  isSaving: boolean;
  /**
   * Receives the name without spaces at its ends. It may be empty, so the receiver has to check
   * it.
   */
  onSave: (name: string) => void;
  onCancel: () => void;
}

/** Rendered in the sheet's footer, so that the keyboard pushes the field and its buttons up. */
function TeamNameForm({isSaving, onSave, onCancel}: TeamNameFormProps) {
  const {formatMessage} = useIntl();
  // Kept here rather than in the parent, so that typing renders only the form again and not the
  // whole sheet.
  const [name, setName] = useState('');
  // Derived from the name on each render instead of being stored, so the message disappears as
  // soon as the last forbidden character is deleted.
  const hasError = !NAME_PATTERN.test(name);
  const label = formatMessage(sharedMessages.nameYourTeam);
  return (
    <KeyboardAwareView
      style={{flex: undefined}}
      contentContainerStyle={{flex: undefined, gap: sizing(2)}}
    >
      <TextBlock
        size="large"
        title={label}
        subtitle={formatMessage(sharedMessages.maxCharacters, {number: MAX_NAME_LENGTH})}
      />
      <InputField
        accessibilityLabel={label}
        value={name}
        onChangeText={setName}
        maxLength={MAX_NAME_LENGTH}
        multiline={false}
        hasError={hasError}
      />
      {hasError && (
        <Text size="small" style={{color: alert.enabled(themeProps)}}>
          {formatMessage(sharedMessages.errorTeamNameCharTypes)}
        </Text>
      )}
      <WideButton isLoading={isSaving} onPress={() => onSave(name.trim())}>
        {formatMessage(sharedMessages.saveTeam)}
      </WideButton>
      <WideButton color="alternative" disabled={isSaving} onPress={onCancel}>
        {formatMessage(sharedMessages.cancel)}
      </WideButton>
    </KeyboardAwareView>
  );
}
