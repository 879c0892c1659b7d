import {useEffect, useReducer, useRef} from 'react';
import type {SignedUpload} from './api';
import {startUpload, type UploadOwner, type UploadRequest} from './startUpload';

interface UploadState {
  isUploading: boolean;
  /** The upload that succeeded. */
  data: SignedUpload | null;
  /** An error code from the server, "timeout" or a caught error. */
  error: unknown;
}

type UploadAction =
  | {type: 'UPLOAD_REQUEST' | 'UPLOAD_RESET'}
  | {type: 'UPLOAD_SUCCESS'; payload: SignedUpload}
  | {type: 'UPLOAD_FAILURE'; payload: unknown};

const IDLE: UploadState = {isUploading: false, data: null, error: null};

function uploadReducer(state: UploadState, action: UploadAction): UploadState {
  switch (action.type) {
    case 'UPLOAD_REQUEST':
      return {...IDLE, isUploading: true};
    case 'UPLOAD_SUCCESS':
      return {...IDLE, data: action.payload};
    case 'UPLOAD_FAILURE':
      return {...IDLE, error: action.payload};
    case 'UPLOAD_RESET':
      return IDLE;
    default:
      return state;
  }
}

type Request = UploadRequest & {onError?: (error: unknown) => void};

/**
 * Uploads one file at a time. A new upload, a reset and unmounting all stop the previous upload.
 * Returns [isUploading, data, error, upload, resetUpload].
 */
export function useFileUpload(owner: UploadOwner) {
  const [{isUploading, data, error}, dispatch] = useReducer(uploadReducer, IDLE);
  const stopCurrentUpload = useRef<() => void>(undefined);
  useEffect(() => () => stopCurrentUpload.current?.(), []);

  const upload = ({onError, ...request}: Request): Promise<void> => {
    stopCurrentUpload.current?.();
    dispatch({type: 'UPLOAD_REQUEST'});
    const {fileSent, stop} = startUpload(request, owner, {
      onSuccess: payload => dispatch({type: 'UPLOAD_SUCCESS', payload}),
      onFailure: payload => {
        dispatch({type: 'UPLOAD_FAILURE', payload});
        onError?.(payload);
      },
    });
    stopCurrentUpload.current = stop;
    return fileSent;
  };
  const resetUpload = () => {
    stopCurrentUpload.current?.();
    dispatch({type: 'UPLOAD_RESET'});
  };
  return [isUploading, data, error, upload, resetUpload] as const;
}
