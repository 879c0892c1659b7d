import {useState} from 'react';
import {useIntl} from 'react-intl';
import logger from '#/core/log/logger';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {PickedPicture} from '#/platform/picturePicker';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {useFileUpload} from '#/ui/upload/useFileUpload';

/** The picture of a post that is being written. Its upload begins as soon as it is picked. */
export function usePostPicture(userId: string) {
  const {formatMessage} = useIntl();
  const {showAlert} = useAlerts();
  const [isUploading, uploadedFile, , upload, resetUpload] = useFileUpload({
    userId,
    entityId: userId,
    entityType: 'user',
  });
  /** One that comes back with a refused post has been uploaded already. */
  const [picture, setPicture] = useState<{uri: string; uploadId?: string}>();
  const uploadId = picture?.uploadId ?? uploadedFile?.id;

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
