/*
 * Shows the form for a new team and submits it. Name and tag live in a draft from `useDraft`, so
 * they outlive the screen, while the game comes from the route params. The button and the fields'
 * submit context share `createTeam`, which checks the email, sends the trimmed values, ends the
 * draft and then replaces the screen.
 */
import {StackActions, useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {ScrollView} from 'react-native';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getErrorMessage} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {dispatchToOwnNavigator, navigateToNavigator} from '#/navigation/navigationService';
import type {ScreenProps} from '#/navigation/routes/params';
import {useDraft} from '#/navigation/useDraft';
import {useCreateTeam} from '#/teams/data/hooks';
import {SCREEN_PADDING, useBottomPadding} from '#/ui/async/screenPadding';
import {WideButton} from '#/ui/buttons/WideButton';
import {SubmitContext} from '#/ui/inputs/submitOnEnter';
import TextInput from '#/ui/inputs/TextInput';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';
import Card from '#/ui/surfaces/Card';
import {ErrorPanel} from '#/ui/surfaces/ErrorPanel';
import ListContent from '#/ui/surfaces/ListContent';
import Panel from '#/ui/surfaces/Panel';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import TextBlock from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {GameBadge} from '#/users/games/GameBadge';
import {useVerifyEmail} from '#/verification/useVerifyEmail';

const MAX_NAME_LENGTH = 15;
const MAX_TAG_LENGTH = 8;
/**
 * Stands in while there is no draft, both when reading the fields and as the base of an update.
 * Typing a name first therefore gives a draft with an empty tag, not one without a tag.
 */
const EMPTY_FORM = {name: '', tag: ''};

const Field = styled.View`
  gap: ${space.s};
`;

type LabeledTextInputProps = {
  title: string;
  maxLength: number;
  value: string;
  onChangeText: (text: string) => void;
};

/**
 * Passes everything except `title` on to the input, so the limit in the subtitle can't differ from
 * the input's `maxLength`. The title doubles as the accessibility label, because the visible text
 * is a separate element.
 */
function LabeledTextInput({title, ...input}: LabeledTextInputProps) {
  const {formatMessage} = useIntl();
  return (
    <Field>
      <TextBlock
        title={title}
        subtitle={formatMessage(sharedMessages.maxCharacters, {number: input.maxLength})}
      />
      <TextInput {...input} accessibilityLabel={title} autoCorrect={false} />
    </Field>
  );
}

/**
 * The target is nested, so each level is named in turn: the tab bar, the library's navigator and
 * finally its screen.
 */
const openGameLibrary = () =>
  navigateToNavigator('App', 'TabBar', {
    screen: 'GameLibraryNavigator',
    params: {screen: 'GameLibrary'},
  });

export function CreateTeamScreen({route}: ScreenProps<'CreateTeam'>) {
  // Params may be missing, for example when `CreateTeamButton` opens the screen. Then `game` is
  // undefined, and the create button stays disabled.
  const {selectedGame: game, callSource} = route.params ?? {};
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const paddingBottom = useBottomPadding();
  const leader = useAppSelector(selectCurrentUserId);
  const gameLabel = useAppSelector(state => game && selectGameShortLabel(state, {gameId: game}));
  const {verifyEmail, isEmailVerified} = useVerifyEmail();
  const {dispatchAndWait, isLoading, error} = useCreateTeam();
  // The default applies only while the draft is undefined. The updates below use the updater form,
  // because both fields can change before the next render.
  const [{name, tag} = EMPTY_FORM, setDraft, finishDraft] = useDraft('createTeam');

  const createTeam = async () => {
    // Checked only on submit, so users can fill in the form before they verify their email. The
    // draft isn't finished on this path.
    if (!isEmailVerified) return verifyEmail();
    // `canCreate` covers the game but not the leader, so a missing user id ends here without a
    // request.
    if (!game || !leader) return;
    // Trims only what is sent. Trimming while the user types would remove the space after "Late"
    // before "Shift" could follow. The tag is called `nickname` in the API.
    const teamNames = {name: name.trim(), nickname: tag.trim()};
    // Ignore the error here, because the panel below shows `error` from the hook.
    const team = await dispatchAndWait({game, ...teamNames, leader}).catch(() => undefined);
    // Reached without a team if the request failed or the response didn't contain one. The draft
    // and the screen then stay as they are.
    if (!team) return;
    // Can run after the screen was closed, because the request goes on without it. Text entered
    // since then has to survive this call, as the test checks.
    finishDraft();
    // Replaces the form, so going back doesn't return to it. With a `callSource`, that screen
    // opens instead of the new team.
    dispatchToOwnNavigator(
      navigation,
      callSource ? StackActions.replace(callSource) : StackActions.replace('Team', {id: team.guid}),
    );
  };
  // A name of only spaces trims to an empty string and keeps the button disabled.
  const canCreate = Boolean(game && name.trim() && tag.trim());
  return (
    <KeyboardAwareView>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{padding: SCREEN_PADDING, gap: sizing(6)}}
      >
        <SubmitContext value={canCreate && !isLoading ? createTeam : undefined}>
          <LabeledTextInput
            title={formatMessage(sharedMessages.name)}
            maxLength={MAX_NAME_LENGTH}
            value={name}
            onChangeText={text => setDraft((previous = EMPTY_FORM) => ({...previous, name: text}))}
          />
          <LabeledTextInput
            title={formatMessage(sharedMessages.tag)}
            maxLength={MAX_TAG_LENGTH}
            value={tag}
            onChangeText={text => setDraft((previous = EMPTY_FORM) => ({...previous, tag: text}))}
          />
        </SubmitContext>
        <Field>
          <TextBlock
            title={formatMessage(sharedMessages.game)}
            subtitle={formatMessage(sharedMessages.createTeamSelectGame)}
          />
          <Card elevated>
            <ListContent
              leftSlot={game ? <GameBadge gameId={game} size={sizing(8)} /> : undefined}
              middleSlot={gameLabel || formatMessage(sharedMessages.selectAGame)}
              rightSlot={<RowArrow />}
              onPress={() => navigation.navigate('Games', {callSource: 'CreateTeam'})}
            />
          </Card>
        </Field>
        <Panel
          compact
          hideIcon
          title={formatMessage(sharedMessages.cantFindTheGameQuestion)}
          subtitle={formatMessage(sharedMessages.cantFindTheGameDescription)}
          buttonTitle={formatMessage(sharedMessages.exploreGames)}
          onActionPress={openGameLibrary}
        />
      </ScrollView>
      <Field style={{paddingHorizontal: SCREEN_PADDING, paddingTop: sizing(2), paddingBottom}}>
        {error ? (
          <ErrorPanel
            title={formatMessage(sharedMessages.error)}
            subtitle={getErrorMessage(error) ?? formatMessage(sharedMessages.somethingWentWrong)}
          />
        ) : null}
        <WideButton disabled={!canCreate} isLoading={isLoading} onPress={createTeam}>
          {formatMessage(sharedMessages.create)}
        </WideButton>
      </Field>
    </KeyboardAwareView>
  );
}
