import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {selectCanPostAs} from '#/feed/data/selectors';
import {makeSocialProfileId} from '#/feed/data/socialProfiles/types';
import {ScreenButton} from '#/navigation/header/headerButtons';
import {appIcons} from '#/ui/media/appIcons';

/**
 * The "Create post" button in the header of the home tab. It is hidden from users who can post only
 * as an organizer, or not at all.
 */
export function PostButton() {
  const profileId = makeSocialProfileId({id: useAppSelector(selectCurrentUserId)});
  if (!useAppSelector(state => selectCanPostAs(state, {profileId}))) return null;
  return <ScreenButton icon={appIcons.icon_edit} label="createPost" screen="CreatePost" />;
}
