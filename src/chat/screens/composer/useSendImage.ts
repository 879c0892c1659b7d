import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectChannel} from '#/chat/state/channels/selectors';
import {setupChannel} from '#/chat/state/channels/thunks';
import type {WithChannelId} from '#/chat/state/ids';
import {sendMessage} from '#/chat/state/messages/thunks';
import {selectSubscriptionLevel} from '#/chat/state/rooms/selectors';
import type {ChatThunk} from '#/chat/state/services';
import logger from '#/core/log/logger';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {getSessionNumber} from '#/core/store/session';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {startUpload} from '#/ui/upload/startUpload';
import {usePickPicture} from '#/ui/upload/usePickPicture';

type UploadedPicture = WithChannelId & {uploadId: string; previewUri: string};

/**
 * Sends an uploaded picture, unless the player has blocked the other user or left the room in the
 * meantime.
 */
const sendPicture =
  (picture: UploadedPicture): ChatThunk =>
  (dispatch, getState) => {
    const channel = selectChannel(getState(), picture);
    if (!channel) return;
    // The room of a closed chat isn't joined again after a reconnect. Rooms reject messages from
    // players who haven't joined.
    if (selectSubscriptionLevel(getState(), picture) === 'NONE') dispatch(setupChannel(channel));
    dispatch(sendMessage({...picture, body: ''}));
  };

/**
 * Lets the player pick a picture, uploads it, and sends it as a separate message. The upload
 * continues if the player closes the chat.
 */
export function useSendImage({channelId}: WithChannelId) {
  const dispatch = useAppDispatch();
  const {formatMessage} = useIntl();
  const {showAlert} = useAlerts();
  const pickPicture = usePickPicture();
  const userId = useAppSelector(selectCurrentUserId) ?? '';
  const [isUploading, setIsUploading] = useState(false);

  const showUploadError = (error: unknown) => {
    logger.warn('A picture for a chat could not be uploaded', error);
    const {uploadError, fileUploadError, ok} = sharedMessages;
    showAlert(formatMessage(uploadError), formatMessage(fileUploadError), formatMessage(ok));
  };

  const sendImage = async () => {
    const session = getSessionNumber();
    const hasSignedOut = () => session !== getSessionNumber();
    const picture = await pickPicture({source: 'gallery', crop: 'free'});
    if (!picture || hasSignedOut()) return;

    const finishUpload = (onFinish: () => void) => {
      setIsUploading(false);
      if (!hasSignedOut()) onFinish();
    };
    setIsUploading(true);
    startUpload(
      {pathToFile: picture.path, mimeType: picture.mime, target: 'chat'},
      {userId, entityId: userId, entityType: 'user'},
      {
        onSuccess: ({id: uploadId}) =>
          finishUpload(() => dispatch(sendPicture({channelId, uploadId, previewUri: picture.uri}))),
        onFailure: error => finishUpload(() => showUploadError(error)),
      },
    );
  };
  return {sendImage, isUploading};
}
