import {useEffect, useRef, useState} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import type {PickedPicture} from '#/platform/picturePicker';
import {useUpdateAvatar, useUpdateCover} from '#/teams/data/hooks';
import {startUpload} from '#/ui/upload/startUpload';

export type PictureKind = 'avatar' | 'cover';

/** A picture on its way: picked, then uploaded, then attached to the team. */
interface Chosen extends PickedPicture {
  uploadId?: string;
  isAttached?: boolean;
}
type Choices = Partial<Record<PictureKind, Chosen>>;

/** The pictures that the leader has chosen for a team, and their saving. */
export function useTeamPictures(teamId: string) {
  const userId = useAppSelector(selectCurrentUserId);
  const [chosen, setChosen] = useState<Choices>({});
  const [saving, setSaving] = useState<PictureKind>();
  const attach = {
    avatar: useUpdateAvatar().dispatchAndWait,
    cover: useUpdateCover().dispatchAndWait,
  };
  const stopUpload = useRef<() => void>(undefined);
  useEffect(() => () => stopUpload.current?.(), []);

  const choose = (kind: PictureKind, picture: Chosen) =>
    setChosen(all => ({...all, [kind]: picture}));
  const upload = (kind: PictureKind, {path, mime}: Chosen) =>
    new Promise<string>((resolve, failed) => {
      stopUpload.current = startUpload(
        {pathToFile: path, mimeType: mime, target: `teams-${kind}`},
        {userId: requireArg(userId), entityId: teamId, entityType: 'team'},
        {succeeded: ({id}) => resolve(id), failed},
      ).stop;
    });

  /** Every step is remembered, so that another attempt goes on where this one has failed. */
  async function saveOne(kind: PictureKind): Promise<void> {
    const picture = chosen[kind];
    if (!picture || picture.isAttached) return;
    setSaving(kind);
    const uploadId = picture.uploadId ?? (await upload(kind, picture));
    choose(kind, {...picture, uploadId});
    await attach[kind]({id: teamId, upload_id: uploadId});
    choose(kind, {...picture, uploadId, isAttached: true});
  }

  return {
    chosen,
    /** The picture that is being saved. */
    saving,
    choose,
    discard: () => setChosen({}),
    save: () =>
      saveOne('avatar')
        .then(() => saveOne('cover'))
        .finally(() => setSaving(undefined)),
  };
}
