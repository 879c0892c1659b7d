import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {selectCanPostAs} from '#/feed/data/selectors';
import {makeSocialProfileId} from '#/feed/data/socialProfiles/types';
import {ScreenButton} from '#/navigation/header/headerButtons';
import {appIcons} from '#/ui/media/appIcons';

/** In the header of the home tab, for whoever may post as themselves. */
export function PostButton() {
  const profileId = makeSocialProfileId({id: useAppSelector(selectCurrentUserId)});
  if (!useAppSelector(state => selectCanPostAs(state, {profileId}))) return null;
  return <ScreenButton icon={appIcons.icon_edit} label="createPost" screen="CreatePost" />;
}
