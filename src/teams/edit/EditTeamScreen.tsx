/*
 * Lets the user pick a new avatar and cover for a team, previews them, and uploads them on "Save".
 * Picked pictures stay in the state of `useTeamPictures` until then: the picture sheet passes one
 * to `setPicture`, and the screen shows it in place of the picture from the store. While a save
 * runs, `savingKind` says which picture is being saved, which places the overlay and disables both
 * "Edit" buttons. The screen closes after a successful save. After a failure, it stays open with
 * the picked pictures, so that the user can try again.
 */
import {Image} from 'expo-image';
import {LinearGradient} from 'expo-linear-gradient';
import {useIntl} from 'react-intl';
import {ScrollView, StyleSheet, useWindowDimensions, View} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import logger from '#/core/log/logger';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useHeaderButtons} from '#/navigation/header/useHeaderButtons';
import type {ScreenProps} from '#/navigation/routes/params';
import type {PickedPicture} from '#/platform/picturePicker';
import {selectTeam} from '#/teams/data/selectors';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import AspectRatioView from '#/ui/display/AspectRatioView';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {AVATAR_HEIGHT} from '#/ui/header/scrolling';
import {useGoBack} from '#/ui/header/useGoBack';
import {useToggle} from '#/ui/hooks/useToggle';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import Divider from '#/ui/surfaces/Divider';
import {blend} from '#/ui/theme/colors/translucent';
import styled, {themeProps} from '#/ui/theme/styled';
import {black, space, theme} from '#/ui/theme/tokens';
import {PictureSourceSheet} from '#/ui/upload/PictureSourceSheet';
import {type PictureKind, useTeamPictures} from './useTeamPictures';

/**
 * Sets both the crop of a new cover and the shape of its preview. The ratio is 1248 / 312 = 4, so
 * a cropped cover fills the preview without losing its edges. Change both numbers together to keep
 * that shape.
 */
const COVER_SIZE = {width: 1248, height: 312};

const PictureFrame = styled.View`
  align-items: center;
  padding: ${space.s} ${SCREEN_PADDING}px ${space.l};
`;
/**
 * Fills its direct parent, so render it inside the picture's container and after the picture. The
 * avatar's container clips its children, which makes the overlay round there too.
 */
const Overlay = styled.View`
  position: absolute;
  inset: 0;
  align-items: center;
  justify-content: center;
  background-color: ${black.mediumEmphasis};
`;

const SavingOverlay = () => (
  <Overlay>
    <ProgressIndicator />
  </Overlay>
);

/**
 * Fills the cover's frame when the team has no cover and the user hasn't picked one. The theme
 * colors are functions of the theme, so they are called with `themeProps` outside a styled
 * template.
 */
const CoverPlaceHolder = () => (
  <LinearGradient
    colors={[
      blend({color: theme.alt2(themeProps), opacity: 0.6}),
      blend({color: theme.body(themeProps), opacity: 0.5}),
    ]}
    style={StyleSheet.absoluteFill}
  />
);

type ActionsProps = {
  kind: PictureKind;
  disabled: boolean;
  /**
   * Receives the kind too, so that both sections can share one handler.
   */
  onPick: (kind: PictureKind, picture: PickedPicture) => void;
};

function EditTeamActions({kind, disabled, onPick}: ActionsProps) {
  const {formatMessage} = useIntl();
  // The window width can be a fraction, such as 411.4, which becomes a crop of 411 by 411.
  const avatarSize = Math.round(useWindowDimensions().width);
  const [isOpen, , open, close] = useToggle();
  return (
    <>
      <SectionHeading
        endSlot={
          <Button disabled={disabled} onPress={open} testID={`edit_${kind}`}>
            {formatMessage(sharedMessages.edit)}
          </Button>
        }
      >
        {formatMessage(sharedMessages[kind])}
      </SectionHeading>
      <PictureSourceSheet
        isVisible={isOpen}
        onClose={close}
        crop={
          kind === 'avatar' ? {width: avatarSize, height: avatarSize, isRound: true} : COVER_SIZE
        }
        onPick={picture => onPick(kind, picture)}
      />
    </>
  );
}

export function EditTeamScreen({route}: ScreenProps<'EditTeam'>) {
  const {teamId} = route.params;
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  const {bottom} = useSafeAreaInsets();
  const {showAlert} = useAlerts();
  // This screen doesn't request the team itself. Without a team in the store, the pictures fall
  // back to their empty state, but the user can still pick and save new ones, because saving needs
  // just the ID.
  const team = useAppSelector(state => selectTeam(state, {teamId}));
  const {pendingPictures, savingKind, setPicture, discardPictures, savePictures} =
    useTeamPictures(teamId);
  // Stays true after a partly failed save, because a picture that was attached remains in
  // `pendingPictures`. That keeps "Save" enabled for the retry.
  const hasPendingPictures = Boolean(pendingPictures.avatar || pendingPictures.cover);
  const isSaving = savingKind !== undefined;

  // The error handler is the second argument of `then`, so it handles failed saves but not an
  // error thrown by `goBack`. A retry continues where the last one stopped: if the avatar was
  // attached and the cover was uploaded but not attached, the next press skips the avatar and
  // attaches the existing cover upload.
  const handleSave = () =>
    savePictures().then(goBack, error => {
      // Log only a warning. `logger.error` would create a crash report, but most failed uploads are
      // network problems.
      logger.warn(error);
      showAlert(
        formatMessage(sharedMessages.uploadError),
        formatMessage(sharedMessages.fileUploadError),
        formatMessage(sharedMessages.ok),
      );
    });
  // "Cancel" clears the picked pictures and keeps the screen open. It doesn't undo an avatar that
  // was attached before the cover failed.
  useHeaderButtons({
    left: hasPendingPictures && (
      <Button color="alternative" isLoading={isSaving} onPress={discardPictures}>
        {formatMessage(sharedMessages.cancel)}
      </Button>
    ),
    right: (
      <Button disabled={!hasPendingPictures} isLoading={isSaving} onPress={handleSave}>
        {formatMessage(sharedMessages.save)}
      </Button>
    ),
  });
  // A newly picked cover takes precedence over the stored one. If there is neither, the gradient
  // is shown.
  const cover = pendingPictures.cover?.uri ?? team?.cover;
  return (
    <ScrollView contentContainerStyle={{paddingBottom: bottom}}>
      <EditTeamActions kind="avatar" disabled={isSaving} onPick={setPicture} />
      <PictureFrame>
        <View style={{borderRadius: AVATAR_HEIGHT, overflow: 'hidden'}}>
          <Avatar uri={pendingPictures.avatar?.uri} src={team?.avatar} size={AVATAR_HEIGHT} />
          {savingKind === 'avatar' && <SavingOverlay />}
        </View>
      </PictureFrame>
      <Divider />
      <EditTeamActions kind="cover" disabled={isSaving} onPick={setPicture} />
      <PictureFrame>
        <AspectRatioView ratio={COVER_SIZE.width / COVER_SIZE.height}>
          {cover ? (
            <Image
              source={{uri: cover}}
              contentFit="cover"
              accessibilityLabel=""
              style={StyleSheet.absoluteFill}
            />
          ) : (
            <CoverPlaceHolder />
          )}
          {savingKind === 'cover' && <SavingOverlay />}
        </AspectRatioView>
      </PictureFrame>
    </ScrollView>
  );
}
