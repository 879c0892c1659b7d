/*
 * Shows an organizer's profile page with a follow button. The id from the route drives both the
 * request and the selectors that read the name, images and verification from the store. Without an
 * id, the page shows an unknown profile in place of the posts.
 */
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetOrganizer} from '#/hubs/data/organizers/hooks';
import {
  selectOrganizerAvatar,
  selectOrganizerCover,
  selectOrganizerIsVerified,
  selectOrganizerName,
} from '#/hubs/data/organizers/selectors';
import type {ScreenProps} from '#/navigation/routes/params';
import {combineRequests} from '#/ui/async/loadingState';
import {EntityButtons} from '#/ui/entity/EntityButtons';
import {FollowButton} from '#/users/profile/FollowButton';
import {ProfilePage, UnknownProfile} from '#/users/profile/ProfilePage';

export function OrganizerScreen({route}: ScreenProps<'Organizer'>) {
  const {id} = route.params;
  const request = useGetOrganizer(() => ({organizerId: skipIfMissing(id)}));
  const name = useAppSelector(state => selectOrganizerName(state, {organizerId: id}));
  const avatar = useAppSelector(state => selectOrganizerAvatar(state, {organizerId: id}));
  const cover = useAppSelector(state => selectOrganizerCover(state, {organizerId: id}));
  const verified = useAppSelector(state => selectOrganizerIsVerified(state, {organizerId: id}));
  // The organizer's id can be missing if a link opened this screen.
  if (!id) {
    // No name or follow button here, because there is no organizer to show or follow.
    return (
      <ProfilePage
        request={combineRequests(request)}
        postsReplacement={<UnknownProfile params={{id}} />}
      />
    );
  }
  // The page is rendered whatever the outcome of the request, so a failure doesn't take away the
  // posts or the follow button. The button is a placeholder only while the request is loading.
  return (
    <ProfilePage
      type="organizer"
      id={id}
      name={name}
      avatar={avatar}
      cover={cover}
      verified={verified}
      request={request}
    >
      <EntityButtons>
        <FollowButton id={id} isPlaceholder={request.isLoading} />
      </EntityButtons>
    </ProfilePage>
  );
}
