import {useEffect, useRef, useState} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import type {PickedPicture} from '#/platform/picturePicker';
import {useUpdateAvatar, useUpdateCover} from '#/teams/data/hooks';
import {startUpload} from '#/ui/upload/startUpload';

export type PictureKind = 'avatar' | 'cover';

/**
 * A picture that the user has picked but not saved yet. When the user saves it, the app first
 * uploads the picture and then attaches the upload to the team.
 */
interface PendingPicture extends PickedPicture {
  uploadId?: string;
  isAttached?: boolean;
}
type PendingPictures = Partial<Record<PictureKind, PendingPicture>>;

/** Keeps the new avatar and cover that the user has picked for a team, and saves them. */
export function useTeamPictures(teamId: string) {
  const userId = useAppSelector(selectCurrentUserId);
  const [pendingPictures, setPendingPictures] = useState<PendingPictures>({});
  const [savingKind, setSavingKind] = useState<PictureKind>();
  const attachPicture = {
    avatar: useUpdateAvatar().dispatchAndWait,
    cover: useUpdateCover().dispatchAndWait,
  };
  const stopUpload = useRef<() => void>(undefined);
  useEffect(() => () => stopUpload.current?.(), []);

  const setPicture = (kind: PictureKind, picture: PendingPicture) =>
    setPendingPictures(pictures => ({...pictures, [kind]: picture}));
  const upload = (kind: PictureKind, {path, mime}: PendingPicture) =>
    new Promise<string>((resolve, reject) => {
      stopUpload.current = startUpload(
        {pathToFile: path, mimeType: mime, target: `teams-${kind}`},
        {userId: skipIfMissing(userId), entityId: teamId, entityType: 'team'},
        {onSuccess: ({id}) => resolve(id), onFailure: reject},
      ).stop;
    });

  /**
   * Uploads and attaches a picture. Stores the result of each step, so that a retry continues after
   * the last successful step.
   */
  async function savePicture(kind: PictureKind): Promise<void> {
    const picture = pendingPictures[kind];
    if (!picture || picture.isAttached) return;
    setSavingKind(kind);
    const uploadId = picture.uploadId ?? (await upload(kind, picture));
    setPicture(kind, {...picture, uploadId});
    await attachPicture[kind]({id: teamId, upload_id: uploadId});
    setPicture(kind, {...picture, uploadId, isAttached: true});
  }

  return {
    pendingPictures,
    savingKind,
    setPicture,
    discardPictures: () => setPendingPictures({}),
    savePictures: () =>
      savePicture('avatar')
        .then(() => savePicture('cover'))
        .finally(() => setSavingKind(undefined)),
  };
}
