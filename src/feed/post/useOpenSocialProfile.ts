import {useNavigation} from '@react-navigation/native';
import {getOwn} from '#/core/records';
import {makeSocialProfileId} from '#/feed/data/socialProfiles/types';
import type {ProfileRef} from '#/feed/data/types';
import {type DisplayedPost, useTracking} from './tracking';

const PAGES = {
  user: {route: 'User', target: 'profile_link'},
  organizer: {route: 'Organizer', target: 'organizer_link'},
} as const;

/** The ways from a post or a comment to somebody's page. None leads to the page that is open. */
export function useOpenSocialProfile(shown: DisplayedPost) {
  const navigation = useNavigation();
  const {trackPostPressed} = useTracking(shown);
  const pageOf = (profile: ProfileRef) =>
    !shown.singlePostView && makeSocialProfileId(profile) === shown.feedId
      ? undefined
      : getOwn<(typeof PAGES)[keyof typeof PAGES]>(PAGES, profile.type);
  return {
    openAuthor(author: ProfileRef | undefined) {
      const page = author && pageOf(author);
      if (!page) return;
      trackPostPressed(page.target);
      navigation.navigate(page.route, {id: author.id});
    },
    openMention(profile: ProfileRef) {
      trackPostPressed('mention');
      const page = pageOf(profile);
      if (page) navigation.navigate(page.route, {id: profile.id});
    },
  };
}
