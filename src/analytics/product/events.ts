export const EVENTS = {
  NEW_SESSION: 'new_session',
  SHARE_METHOD_SELECTED: 'share_method_selected',
  GAME_REGISTRATION_MODAL_INIT: 'game_registration_modal_init',
  CHAMPIONSHIP_JOINED_FROM_MOBILE: 'championship_action_join_from_mobile',
  CHAMPIONSHIP_JOINED_QUEUE_FROM_MOBILE: 'championship_action_join_queue_from_mobile',
  CHAMPIONSHIP_SHARED_FROM_MOBILE: 'championship_action_share_from_mobile',
  CHAMPIONSHIP_CHECKIN_FROM_MOBILE: 'championship_action_checkin_from_mobile',
  VIDEO_IMPRESSION: 'video_impression',
  VIDEO_WATCHED: 'video_watched',
  MOBILE_PUSH_NOTIFICATIONS_SKIPPED: 'mobile_push_notifications_skipped',
  MOBILE_PUSH_NOTIFICATIONS_CONTINUE_PRESSED: 'mobile_push_notifications_continue_pressed',
  FEATURED_TOURNAMENT_OPEN: 'featured_tournament_open',
  UPCOMING_TOURNAMENT_OPEN: 'upcoming_tournament_open',
} as const;

/**
 * Links to the website's upgrade page contain one of these values, to show where the player pressed
 * the link.
 */
export const CONVERSION_POINTS = {MOBILE_MISSIONS: 'mobile_missions'} as const;
