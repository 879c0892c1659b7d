import {useNavigation} from '@react-navigation/native';
import {getOwn} from '#/core/records';
import {makeSocialProfileId} from '#/feed/data/socialProfiles/types';
import type {ProfileRef} from '#/feed/data/types';
import {type DisplayedPost, useTracking} from './useTracking';

const PROFILE_PAGES = {
  user: {route: 'User', target: 'profile_link'},
  organizer: {route: 'Organizer', target: 'organizer_link'},
} as const;

/** The ways from a post or a comment to somebody's page. None leads to the page that is open. */
export function useOpenSocialProfile(post: DisplayedPost) {
  const navigation = useNavigation();
  const {trackPostPressed} = useTracking(post);
  const getProfilePage = (profile: ProfileRef) =>
    !post.singlePostView && makeSocialProfileId(profile) === post.feedId
      ? undefined
      : getOwn<(typeof PROFILE_PAGES)[keyof typeof PROFILE_PAGES]>(PROFILE_PAGES, profile.type);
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
