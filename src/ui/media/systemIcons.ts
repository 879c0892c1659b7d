/*
 * Groups the icons and placeholder pictures of the app into records by purpose. Each record is
 * built by `createLazyImages`, so an icon is loaded when its key is first read and not when this
 * module is imported. The default avatar is the exception: it is a plain constant that is required
 * on import. Metro, the bundler of React Native, needs literal paths in `require`, which is why
 * each path is written out instead of being built from its key.
 */
import {type AssetImage, createLazyImages} from './assetImage';

// These are the icons of the design system. Icons are white, so that `Icon` can tint them.

export const actionIcons = createLazyImages({
  // Keys can differ from file names: hyphens become underscores here, as in `icon_arrow_down` from
  // `icon-arrow-down.png`. Look up the key and not the file name.
  add: () => require('#/assets/icons/native-actions/add.png'),
  delete_icon: () => require('#/assets/icons/native-actions/delete_icon.png'),
  icon_arrow_down: () => require('#/assets/icons/native-actions/icon-arrow-down.png'),
  icon_arrow_up: () => require('#/assets/icons/native-actions/icon-arrow-up.png'),
  icon_lock: () => require('#/assets/icons/native-actions/icon_lock.png'),
  visibility_off: () => require('#/assets/icons/native-actions/visibility_off.png'),
  visibility_on: () => require('#/assets/icons/native-actions/visibility_on.png'),
});

/**
 * The file name `circleCrossFilled` is in camel case, but its key has underscores.
 */
export const alertIcons = createLazyImages({
  circle_cross_filled: () => require('#/assets/icons/native-alert/circleCrossFilled.png'),
  icon_warning: () => require('#/assets/icons/native-alert/icon_warning.png'),
  info: () => require('#/assets/icons/native-alert/info.png'),
  pin: () => require('#/assets/icons/native-alert/pin.png'),
});

export const gameLibraryIcons = createLazyImages({
  // Not the same picture as `iconGameLibrary` in `navigationIcons`, which comes from another
  // folder.
  icon_game_library: () => require('#/assets/icons/native-platform/icon_game_library.png'),
  iconversus: () => require('#/assets/icons/native-platform/iconVersus.png'),
});

/**
 * These files are in `images/nolva` and not below `icons` like those of the other records. `left`
 * also exists in `navigationIcons` with a different file, so the record decides which arrow is
 * shown.
 */
export const inputIcons = createLazyImages({
  clear: () => require('#/assets/images/nolva/Clear.png'),
  left: () => require('#/assets/images/nolva/Left.png'),
  search: () => require('#/assets/images/nolva/Search.png'),
  smiley: () => require('#/assets/images/nolva/Smiley.png'),
});

/**
 * Several icons come in pairs, a plain one and a filled one. The suffix isn't uniform:
 * `comment_filled`, `friendsfilled` and `iconGameLibraryFilled` are all valid, so a filled key
 * can't be derived from the plain key by one rule.
 */
export const navigationIcons = createLazyImages({
  comment: () => require('#/assets/icons/native-navigation/comment.png'),
  comment_filled: () => require('#/assets/icons/native-navigation/comment-filled.png'),
  dashboard: () => require('#/assets/icons/native-navigation/dashboard.png'),
  down: () => require('#/assets/icons/native-navigation/down.png'),
  friends: () => require('#/assets/icons/native-navigation/friends.png'),
  friendsfilled: () => require('#/assets/icons/native-navigation/friendsFilled.png'),
  home: () => require('#/assets/icons/native-navigation/home.png'),
  homefilled: () => require('#/assets/icons/native-navigation/homeFilled.png'),
  iconGameLibrary: () => require('#/assets/icons/native-navigation/icon_game_library.png'),
  iconGameLibraryFilled: () =>
    require('#/assets/icons/native-navigation/icon_game_library_filled.png'),
  launch: () => require('#/assets/icons/native-navigation/launch.png'),
  left: () => require('#/assets/icons/native-navigation/left.png'),
  menu: () => require('#/assets/icons/native-navigation/menu.png'),
  notifications: () => require('#/assets/icons/native-navigation/notifications.png'),
  notificationsfilled: () => require('#/assets/icons/native-navigation/notificationsFilled.png'),
  right: () => require('#/assets/icons/native-navigation/right.png'),
  up: () => require('#/assets/icons/native-navigation/up.png'),
});

export const objectIcons = createLazyImages({
  icon_check: () => require('#/assets/icons/native-objects/icon_check.png'),
  icon_dollar: () => require('#/assets/icons/native-objects/icon_dollar.png'),
  icon_gift: () => require('#/assets/icons/native-objects/icon_gift.png'),
});

/** Icons for the controls of the video player. */
export const playerIcons = createLazyImages({
  expand: () => require('#/assets/icons/native-player/expand.png'),
  pause: () => require('#/assets/icons/native-player/pause.png'),
  shrink: () => require('#/assets/icons/native-player/shrink.png'),
});

/** Logos of external services. */
export const socialIcons = createLazyImages({
  facebook: () => require('#/assets/icons/native-external/facebook.png'),
  steam: () => require('#/assets/icons/native-external/steam.png'),
  twitch: () => require('#/assets/icons/native-external/twitch.png'),
  twitter: () => require('#/assets/icons/native-external/twitter.png'),
  youtube: () => require('#/assets/icons/native-external/youtube.png'),
});

/** Icons for actions on posts, comments and their authors. */
export const socialActionIcons = createLazyImages({
  block: () => require('#/assets/icons/native-social/block.png'),
  hide_comment: () => require('#/assets/icons/native-social/hide_comment.png'),
  share: () => require('#/assets/icons/native-social/share.png'),
});

/** Shown for tournaments and hubs without an image of their own. */
export const placeholderImages = createLazyImages({
  // The placeholders are JPEG files, which have no transparency. Tinting one like an icon would
  // fill its whole rectangle with the color.
  discovery_tournament_placeholder: () =>
    require('#/assets/icons/native-placeholders/discovery_tournament_placeholder.jpg'),
  hub_placeholder: () => require('#/assets/icons/native-placeholders/hub_placeholder.jpg'),
  placeholder_tournament: () =>
    require('#/assets/icons/native-placeholders/placeholder_tournament.jpg'),
});

/**
 * `require` returns `any`, so the annotation gives this constant its type. In the records,
 * `createLazyImages` does that.
 */
export const defaultAvatar: AssetImage = require('#/assets/icons/avatars/avatar_zelvan.png');
