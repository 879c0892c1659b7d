import {useNavigation} from '@react-navigation/native';
import {getOwn} from '#/core/records';
import {makeSocialProfileId} from '#/feed/data/socialProfiles/types';
import type {ProfileRef} from '#/feed/data/types';
import {type DisplayedPost, useTracking} from './useTracking';

const PROFILE_PAGES = {
  user: {route: 'User', target: 'profile_link'},
  organizer: {route: 'Organizer', target: 'organizer_link'},
} as const;
type ProfilePage = (typeof PROFILE_PAGES)[keyof typeof PROFILE_PAGES];

/**
 * Returns functions that open the profile of an author or of a mentioned player. These functions do
 * nothing if the post is shown in the feed of that same profile.
 */
export function useOpenSocialProfile(post: DisplayedPost) {
  const navigation = useNavigation();
  const {trackPostPressed} = useTracking(post);
  const getProfilePage = (profile: ProfileRef) => {
    const isAlreadyOpen = !post.singlePostView && makeSocialProfileId(profile) === post.feedId;
    return isAlreadyOpen ? undefined : getOwn<ProfilePage>(PROFILE_PAGES, profile.type);
  };
  return {
    openAuthor(author: ProfileRef | undefined) {
      const page = author && getProfilePage(author);
      if (!page) return;
      trackPostPressed(page.target);
      navigation.navigate(page.route, {id: author.id});
    },
    openMention(profile: ProfileRef) {
      trackPostPressed('mention');
      const page = getProfilePage(profile);
      if (page) navigation.navigate(page.route, {id: profile.id});
    },
  };
}
