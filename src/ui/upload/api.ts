import zelvanApi from '#/core/rest/zelvanApi';
import {fileExtension} from './fileExtension';

/** What the file is used for. */
export type UploadTarget = 'post' | 'chat' | 'teams-avatar' | 'teams-cover';
export type UploadEntityType = 'user' | 'team';

interface FileToSign {
  content_type: string;
  target: UploadTarget;
  entity: {id: string; type: UploadEntityType};
}

export interface SignedUpload {
  /** The URL to which the file must be sent. */
  url: string;
  /** The ID of the upload, which is also the ID in the event that reports the result. */
  id: string;
  target: UploadTarget;
}

const endpoint = zelvanApi.createEndpoint('/upload/v1');

const addExtension = <File extends {content_type: string}>(file: File) => ({
  ...file,
  ext: fileExtension(file.content_type),
});

export const uploadApi = {
  signUrl: (file: FileToSign) => endpoint.post<SignedUpload>('/signurl', addExtension(file)),
  genericSignUrl: (file: {content_type: string}) =>
    endpoint.post('/generic/signurl', addExtension(file)),
  deleteGenericFile: (image_url: string) =>
    endpoint.delete('/generic/upload-url', {data: {image_url}}),
  getUserFileUploads: (limit = 20, offset = 0) =>
    endpoint.get('/user/uploads', {params: {limit, offset}}),
};
