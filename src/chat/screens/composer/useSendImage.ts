import {useEffect, useEffectEvent, useRef} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import type {OfChannel} from '#/chat/state/ids';
import {sendMessage} from '#/chat/state/messages/commands';
import logger from '#/core/log/logger';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {showNativeAlert} from '#/platform/nativeAlert';
import {pickPicture} from '#/platform/picturePicker';
import {useFileUpload} from '#/ui/upload/useFileUpload';

/** Picks a picture, uploads it, and sends it as a message of its own. */
export function useSendImage({channelId}: OfChannel) {
  const dispatch = useAppDispatch();
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId) ?? '';
  const [isUploading, uploaded, , upload, reset] = useFileUpload({
    userId,
    entityId: userId,
    entityType: 'user',
  });
  const previewUri = useRef<string>(undefined);

  const send = useEffectEvent((uploadId: string) => {
    dispatch(sendMessage({channelId, body: '', uploadId, previewUri: previewUri.current}));
    reset();
  });
  useEffect(() => {
    if (uploaded) send(uploaded.id);
  }, [uploaded]);

  const onError = (error: unknown) => {
    logger.warn('A picture for a chat could not be uploaded', error);
    showNativeAlert({
      title: formatMessage(sharedMessages.uploadError),
      text: formatMessage(sharedMessages.fileUploadError),
      button: formatMessage(sharedMessages.ok),
      onClose: reset,
    });
  };

  const sendImage = async () => {
    const labels = {
      done: formatMessage(sharedMessages.done),
      cancel: formatMessage(sharedMessages.cancel),
    };
    const picture = await pickPicture({source: 'gallery', crop: 'free', labels}).catch(logger.warn);
    if (!picture) return;
    previewUri.current = picture.uri;
    await upload({pathToFile: picture.path, mimeType: picture.mime, target: 'chat', onError});
  };
  return {sendImage, isUploading};
}
