import {useState} from 'react';
import {useIntl} from 'react-intl';
import logger from '#/core/log/logger';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {PickedPicture} from '#/platform/picturePicker';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {useFileUpload} from '#/ui/upload/useFileUpload';

/** Manages the picture of a new post. The upload starts as soon as the user picks a picture. */
export function usePostPicture(userId: string) {
  const {formatMessage} = useIntl();
  const {showAlert} = useAlerts();
  const [isPreparing, setIsPreparing] = useState(false);
  const [isSending, uploadedFile, , upload, resetUpload] = useFileUpload({
    userId,
    entityId: userId,
    entityType: 'user',
  });
  /**
   * `uploadId` is set only if the picture comes from a restored draft, because that picture has
   * already been uploaded.
   */
  const [picture, setPicture] = useState<{uri: string; uploadId?: string}>();
  const uploadId = picture?.uploadId ?? uploadedFile?.id;
  // Include the time before the upload, because a post that is sent then would lose its picture.
  const isUploading = isPreparing || isSending;

  const onError = (error: unknown) => {
    logger.warn('A picture for a post could not be uploaded', error);
    const {uploadError, fileUploadError, ok} = sharedMessages;
    showAlert(formatMessage(uploadError), formatMessage(fileUploadError), formatMessage(ok));
  };
  return {
    uri: picture?.uri,
    uploadId,
    isUploading,
    hasFailed: picture !== undefined && !isUploading && !uploadId,
    setIsPreparing,
    pick({uri, path, mime}: PickedPicture) {
      setPicture({uri});
      void upload({pathToFile: path, mimeType: mime, target: 'post', onError});
    },
    restore: (uri: string, id: string) => setPicture({uri, uploadId: id}),
    remove() {
      setPicture(undefined);
      resetUpload();
    },
  };
}
