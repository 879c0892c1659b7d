import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {PickedPicture, PictureRequest} from '#/platform/picturePicker';
import {appIcons} from '#/ui/media/appIcons';
import {ChoiceSheet} from '#/ui/sheets/ChoiceSheet';
import {usePickPicture} from './usePickPicture';

type Props = Pick<PictureRequest, 'crop'> & {
  isVisible: boolean;
  onClose: () => void;
  onPick: (picture: PickedPicture) => void;
  /**
   * Called with true before a picture is prepared (on Android, when the picker opens), and with
   * false after `onPick` or if there is no picture. Never called on iPhones.
   */
  onPreparingChange?: (isPreparing: boolean) => void;
  /** The sources to choose from, in the order of their rows. */
  sources?: readonly PictureRequest['source'][];
};

/** Lets the user choose between the gallery and the camera, and then opens the picker. */
export function PictureSourceSheet({
  crop,
  onPick,
  onPreparingChange,
  sources = ['gallery', 'camera'],
  ...sheet
}: Props) {
  const {formatMessage} = useIntl();
  const pickPicture = usePickPicture();
  return (
    <ChoiceSheet
      {...sheet}
      title={formatMessage(sharedMessages.chooseImagePicker)}
      choices={sources.map(source => ({
        key: `open_${source}`,
        text: formatMessage(sharedMessages[source]),
        icon: source === 'camera' ? appIcons.icon_camera : appIcons.icon_image,
        async onPress() {
          let hasStarted = false;
          const onPreparationStart = () => {
            hasStarted = true;
            onPreparingChange?.(true);
          };
          const picture = await pickPicture({source, crop, onPreparationStart});
          if (picture) onPick(picture);
          if (hasStarted) onPreparingChange?.(false);
        },
      }))}
    />
  );
}
