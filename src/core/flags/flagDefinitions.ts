/*
 * Builds a static table of feature flags and experiments while the module loads, and exports it as
 * one nested object. Each group passes through `defineFlags`, which fills in what an entry leaves
 * out. No flag is evaluated here: a reader picks an entry, such as
 * `flagDefinitions.FEATURE.DROPS`, and looks up its `code` elsewhere. The order of the constants
 * matters, because the groups call `createVariations` at once and `FEATURE` contains
 * `CHAMPIONSHIP`, so both must be initialized before they are used. The setting with the hidden
 * games is read at that moment too, so a later change to it has no effect on the table.
 */
import {getSetting} from '../config/settings';

/** A feature flag or an experiment of the flag service. */
export interface FlagEntry {
  /**
   * The name under which the flag's value is looked up. It can differ from the key in this table:
   * `SWITCH_TEAM` has the code `st`. Code that receives a flag from the service must therefore
   * compare its id with `code`, not with the key.
   */
  code: string;
  /** Whether the flag is a simple switch or an experiment with several variations. */
  type: 'boolean' | 'variation';
  /** Whether product analytics records the user's variation. */
  tracking?: true;
  /**
   * Maps the name that code refers to onto the variation's value. The two are mostly equal, but
   * `TESTING_FEATURE_FLAGS` maps `var1` to `variation1`, so compare with the value, not with the
   * key. It can be missing even if `type` is 'variation', as for `REACTIVATION_EXPERIMENT`, so
   * check for undefined before reading it.
   */
  variations?: Record<string, string>;
  note?: string;
  /**
   * Plain data: `defineFlags` copies the list but doesn't filter by it. Whoever reads the flag has
   * to compare the games, for example 'csgo' and 'cs2' for `GAME_DASHBOARD`.
   */
  games?: string[];
}

/** Adds the defaults: most flags are simple switches, and their code equals their key. */
function defineFlags<K extends string>(
  entries: Record<K, Partial<FlagEntry>>,
): Record<K, FlagEntry> {
  // The entry is spread last, so its own fields win over the defaults. `RANKING_BANNER: {}`
  // becomes `{code: 'RANKING_BANNER', type: 'boolean'}`, while `SPECTATORS` keeps its code
  // 'spectators' and only gains the type. A field that is explicitly undefined would also
  // overwrite its default, so leave it out instead. The cast is needed because
  // `Object.fromEntries` forgets the exact keys. With them, a misspelled flag name is a compile
  // error.
  return Object.fromEntries(
    Object.entries<Partial<FlagEntry>>(entries).map(([key, entry]) => [
      key,
      {code: key, type: 'boolean', ...entry},
    ]),
  ) as Record<K, FlagEntry>;
}

/**
 * Uses each name as both key and value: `createVariations('control', '5_friends')` gives
 * `{control: 'control', '5_friends': '5_friends'}`. A repeated name collapses into one entry. The
 * result is typed with plain string keys, so the compiler doesn't notice a misspelled variation.
 * Where key and value differ, write the object out by hand.
 */
const createVariations = (...variations: string[]): Record<string, string> =>
  Object.fromEntries(variations.map(name => [name, name]));

/**
 * Renaming a key without a `code` of its own also changes the code that is looked up, so add the
 * old name as `code` when you rename one. An entry without a `type` is a simple switch, even if it
 * has `tracking`, so an experiment must state 'variation' itself. Don't count on a variation
 * called 'control' either: `COUNTRY_LANDING` has 'enabled', 'csgo' and 'cs2' instead.
 */
const EXPERIMENTS = defineFlags({
  LANDING_V2_PAGE: {tracking: true},
  TEST_LANDING_PAGE: {tracking: true},
  RANKING_BANNER: {},
  AC_TOOLTIP_MM: {},
  CS2_INTRODUCTION_ROUTE: {},
  CS2_INTRODUCTION_ROUTE_PART: {
    type: 'variation',
    variations: createVariations('one', 'two', 'three'),
  },
  CS2_TAKEOVER_MODAL_CONTENT_FULL_RELEASE: {},
  DIRECT_TO_MOBILE_DRAWER: {code: 'directToMobileDrawer'},
  INTERNAL_ADS: {
    code: 'internal_ads',
    type: 'variation',
    variations: createVariations(
      'control',
      'int_ads_lb_to_upgrade',
      'int_ads_lb_cp',
      'int_ads_lb_no_close',
    ),
  },
  END_OF_TOURNAMENT_SCREEN: {},
  MOBILE_EASY_JOIN_SUBS_AND_COACHES: {},
  MOBILE_DISCOVERY_FILTERS_UPDATE: {},
  LATAM_NEW_DASHBOARD: {code: 'latam_new_dashboard'},
  BETA_REFERRAL_LIMIT: {
    code: 'beta_referral_limit',
    type: 'variation',
    tracking: true,
    variations: createVariations('control', '5_friends', '3_friends'),
  },
  REACTIVATION_EXPERIMENT: {code: 'reactivation_experiment', type: 'variation', tracking: true},
  UPDATED_RECOMMENDATION_REASON: {
    code: 'updated_recommendation_reason',
    type: 'variation',
    tracking: true,
    variations: createVariations('old_reason', 'new_reason'),
  },
  SWITCH_TEAM: {code: 'st'},
  SPECTATORS: {code: 'spectators'},
  SIMPLE_BUY_TICKETS: {code: 'simpleBuyTickets'},
  GAME_DASHBOARD: {code: 'gameDashboard', games: ['csgo', 'cs2']},
  STARTING_ELO: {code: 'starting_elo', tracking: true},
  SARPO_FOLLOWER_TRACKING: {code: 'sarpo_follower_tracking', type: 'variation', tracking: true},
  MATCHCOUNT_100_TRACKING: {code: 'matchcount100_tracking', type: 'variation', tracking: true},
  ACTIVE_PLAYER_NO_FOLLOWER_TRACKING: {
    code: 'active_player_no_follower_tracking',
    type: 'variation',
    tracking: true,
  },
  ENABLE_LABS: {code: 'enableLabsProject'},
  SHOW_GAMEPLAY_PAGE: {},
  CIS_FOLLOWER_TRACKING: {code: 'cis_follower_tracking', type: 'variation', tracking: true},
  MIG_CHECKIN_MODAL: {tracking: true},
  MIG_US_INTEGRATIONS: {tracking: true},
  MIG_USER_SETTINGS_TICKETS: {},
  VERIFIED_PLAYER_TRACKING: {code: 'verified_player_tracking', tracking: true},
  DISCOUNT_PROMOTION: {code: 'discount_promotion', type: 'variation', tracking: true},
  DISCOUNT_TRIAL: {code: 'discount_trial', type: 'variation', tracking: true},
  PUSHER_LEGACY: {code: 'pusherLegacy'},
  DISABLE_JOIN_LEAGUE_MODAL: {code: 'disableJoinLeagueModal', tracking: true},
  PREMIUM_MATCHING_IMPROVED_UPSELL: {
    code: 'premium_matching_improved_upsell',
    type: 'variation',
    tracking: true,
    variations: createVariations('control', 'improved_upsell'),
  },
  COUNTRY_LANDING: {
    code: 'country_landing',
    type: 'variation',
    variations: createVariations('enabled', 'csgo', 'cs2'),
  },
  CSGO_CLANS_PROMO_WIDGET: {code: 'csgo_clans_promo_widget'},
  NEW_SIDEBAR: {code: 'new_sidebar'},
  MIGRATE_QUEUE_HANDLERS: {code: 'migrate_queue_handlers'},
  MIGRATE_QUEUE_JOIN_BUTTON: {code: 'migrate_queue_join_button'},
  TOURNAMENTS_DISCOVERY_UPDATE: {tracking: true},
  TOURNAMENTS_DISCOVERY_CREATE_TOURNAMENT_MODAL: {tracking: true},
  TOURNAMENTS_DISCOVERY_PHASE_2: {tracking: true},
  TOURNAMENTS_DISCOVERY_FILTERED_FEATURED: {tracking: true},
  MATCHROOM_VERIFICATION_LEVEL: {},
  LADDERS_VERIFICATION_LEVEL: {},
  REMOVE_FACTION_KILLS: {},
  MATCH_FOUND_SOUND_MIG: {},
  CS2_CHALLENGER: {tracking: true},
  SUPER_MATCHROOM: {},
  LIVE_CHAT_MIGRATION: {},
  CHECKOUT_CUSTOM_SECONDARY_PAYMENTS: {
    code: 'checkout_custom_secondary_payments',
    type: 'variation',
    tracking: true,
    variations: createVariations('control', 'variation1'),
  },
  CHECKOUT_NEW_LAYOUT_FLOWS: {
    code: 'checkout_new_layout_flows',
    type: 'variation',
    tracking: true,
    variations: createVariations('control', 'singlestep', 'multistep'),
  },
  DREVIK_FIRST_SEASON_PROMOTION: {code: 'drevik_league_pass_first_season_promotion'},
  MATCHMAKING_FIND_CLANS_CARD: {tracking: true},
  UNSELECT_MSK: {},
  STREAMER_MODE: {},
  ELO_WIDGET: {tracking: true},
  WATCH_HOMEPAGE_EMBED_STOP_PLAYING: {
    type: 'variation',
    tracking: true,
    variations: createVariations('control', 'new_design', 'stop_playing'),
  },
  WATCH_UPCOMING_MATCHES: {
    type: 'variation',
    tracking: true,
    variations: createVariations('control', 'upcoming_matches'),
  },
  COMMUNITY_SHOW_OPEN_LOBBIES: {
    type: 'variation',
    tracking: true,
    variations: createVariations('control', 'show_open_lobbies'),
  },
  EMAIL_VERIFICATION_SKIPPABLE_FLOW: {tracking: true},
});

/**
 * Becomes a nested group, so its flags are reached through `FEATURE.CHAMPIONSHIP`, for example
 * `flagDefinitions.FEATURE.CHAMPIONSHIP.JOIN_WIZARD`. The short keys are unique only within this
 * group. Some codes are worded quite differently, such as 'update_subscriptions_seed' for
 * `MANUAL_SEEDING`, so search for the code as well as the key.
 */
const CHAMPIONSHIP = defineFlags({
  JOIN_SCREENING: {code: 'CHAMPIONSHIPS_JOIN_SCREENING'},
  TOURNAMENTS_SETTINGS_PAGE: {},
  COPY_CHAMPIONSHIPS_CONFIGURATIONS: {},
  CREATE_AND_COPY: {code: 'cxCreateAndCopy'},
  BULK_CREATE_AND_COPY: {code: 'cxBulkCreateAndCopy'},
  MANUAL_SEEDING: {code: 'update_subscriptions_seed'},
  ELIMINATE_TEAMS: {code: 'eliminateTeams'},
  QUALIFY_TEAMS: {code: 'qualifyTeams'},
  JOIN_WIZARD: {code: 'championshipJoinWizard'},
  BRACKET_NEXT: {code: 'championshipBracketNext'},
  DOUBLE_ELIMINATION: {code: 'doubleElimination'},
  EASYJOIN_SIDEBAR_HEADER: {},
});

/**
 * The flags are defined in two calls because `CHAMPIONSHIP` between them is a group, not an entry:
 * `defineFlags` would add a `code` and a `type` to it. Code that loops over the values of
 * `FEATURE` therefore meets one object without a `code` and has to descend into it. If both calls
 * defined the same key, the second would silently win. `TEST_LANDING_PAGE` also exists in
 * `EXPERIMENTS` with the same code, so both entries stand for the same flag value, but only the
 * other one has `tracking`.
 */
const FEATURE = {
  ...defineFlags({
    MISSIONS_REVAMP: {},
    TEST_LANDING_PAGE: {},
    MOBILE_CONVERT_TEAM: {},
    MOBILE_HUBS: {},
    MIG_MODAL_MANAGER: {},
    CS2_LANDING_PAGE: {},
    MIG_PROFILE_OVERVIEW: {},
    RANKINGS_VERIFICATION_LEVEL: {},
    USER_PROFILE_VERIFICATION_LEVEL: {},
    VIP_BADGES: {},
    GAME_REGISTRATION_MODAL: {},
    DOCUMENTATION_DOWNLOAD_API: {},
    TEAM_LEAGUE: {},
    TEAM_LEAGUE_SETTINGS: {},
    TEAMS_PAGE_TL_COMPONENTS: {},
    TEAM_LEAGUE_SEASON_DISCOVERY: {},
    TEAM_LEAGUE_PROFILE_HISTORY: {},
    TEAM_LEAGUE_PLACEMENTS: {},
    TL_NEW_PLACEMENTS_FILTERS: {},
    GLEAM_TRACKING: {type: 'variation'},
    BRAZE_SDK: {code: 'braze_sdk'},
    ADMIN_CAMPAIGN_EDIT: {code: 'adminCampaignEdit'},
    FIRST_TIME_SUBSCRIBER_SURVEY: {
      code: 'improved_first_time_subscriber_survey',
      type: 'variation',
      variations: createVariations('twoStep', 'threeStep', 'legacy'),
    },
    HOME_NOLVA: {code: 'home_nolva'},
    HOME_MIXPANEL_EVENT: {code: 'home_mixpanel_event'},
    MATCHMAKING_PAGE_ID_VERIFICATION: {},
    CREATE_CLAN: {code: 'create_clan'},
    ADMIN_ACTIONS_PAUSE: {code: 'adminActionsPause'},
    ADMIN_ACTIONS_MATCH_REPAIR: {code: 'adminActionsMatchRepair'},
    ADMIN_ACTIONS_SERVERMESSAGE: {code: 'adminActionsServermessage'},
    ORGANIZER_ADMIN_REPORTS: {code: 'organizerAdminReports'},
    TESTING_FEATURE_FLAGS: {
      type: 'variation',
      variations: {var1: 'variation1', var2: 'variation2'},
    },
    WATCH_ADS: {},
    WATCH_ANONYMOUS: {},
    WATCH_MINIPLAYER: {},
    WATCH_SETTINGS: {},
    WATCH_POV_UPSELL: {},
    WATCH_DEAD_PLAYER_POV: {},
    WATCH_GAME_INSIGHTS: {},
    WATCH_KILL_CAM: {},
    WATCH_HIGHLIGHTS_V1: {},
    REPLAY_VIEWER: {},
    EASY_JOIN: {},
    EASY_JOIN_REQUIREMENTS_CLARITY: {},
    EASY_JOIN_PARTICIPANTS_CLARITY: {},
    EASY_JOIN_PRE_REGISTRATION: {},
    EJ_TOURNAMENTS_CONVERT_TEAM: {},
    USE_PREMADES_INVITE_MODAL: {},
    TOURNAMENTS_SUMMARY_BOARD: {},
  }),
  CHAMPIONSHIP,
  ...defineFlags({
    MIG_TOURNAMENTS_ADMIN_INVITES: {},
    MIG_INVITE_ROUTE: {},
    ADVANCED_RESCHEDULING: {},
    CHAMPIONSHIP_FFA_SAME_MAP: {},
    CHAMPIONSHIP_FFA_SHOW_MAP_PICK_MODE: {},
    TOURNAMENTS_SETTINGS_ENHANCED_VETO: {},
    CHAMPIONSHIP_VALIDATE_JOIN_CHECKS: {code: 'championshipValidateJoinChecks'},
    MANUAL_RESULT_REDESIGN: {code: 'manualResultRedesign'},
    MIG_CHAMPIONSHIP_MAINVIEW: {tracking: true},
    MIG_LEGACY_TOURNAMENTS_HOLDING: {tracking: true},
    MOBILE_ONBOARDING: {},
    FRIENDS_SIDEBAR_ORGANIZER_BADGE: {code: 'friendsSidebarOrganizerBadge'},
    UPDATE_PAYMENT_METHOD: {code: 'updatePaymentMethod'},
    MISSION_AUTOJOIN_ADMIN: {code: 'missionAutojoinAdmin'},
    MIG_CHAMPIONSHIP_ADMIN: {},
    MIG_CHAMPIONSHIP_CHAT: {},
    MIG_ELECTRON_NOTIFICATION: {},
    AFFILIATE_LINKS: {code: 'affiliate_links'},
    MIG_MAIN_HEADER: {},
    ID_VERIFICATION_FACE: {},
    ID_VERIFICATION_FACE_DESKTOP: {},
    ID_VERIFICATION_PARENTAL_CONSENT: {},
    PHONE_VERIFICATION: {},
    DEMOS_MIG_DOWNLOAD_API: {},
    FEATURE_DREVIK_LEAGUE_BETWEEN_SEASONS_NOTIFICATION: {
      code: 'feature_drevik_league_between_seasons_notification',
    },
    DREVIK_LEAGUE_PASS: {code: 'drevik_league_pass'},
    MIG_REPORT_COMPONENT: {},
    VOICE_PARTY_PROTOTYPE: {},
    VOICE_LOBBY_BETA: {},
    VOICE_LOBBY_BETA_CHECK_PREMIUM: {},
    PARTY_TRAY_V2: {},
    PAUSE_SUBSCRIPTIONS: {code: 'pause_subscriptions'},
    MOUSEFLOW_TRACKING_ENABLED: {},
    DROPS: {},
    REPORT_REVIEW: {},
    MIG_GIFT_SUBSCRIPTION_MODAL: {code: 'mig_gift_subscription_modal'},
    COMMUNITY_CENTRALIZATION: {},
    LFG: {},
    NA_COMMUNITY_EVENT: {},
    SA_COMMUNITY_EVENT: {},
    ZELVAN_WEB_NEXT_BETA: {},
    ZELVAN_WEB_NEXT_CLIENT_BETA: {},
  }),
};

/**
 * `ZELVAN_WEB_NEXT_BETA` is listed in `FEATURE` too. Both entries get their key as the code, so
 * they look up the same value. If one of them gets a different `code`, change the other as well,
 * or the two will no longer agree.
 */
const INTERNAL_TESTING = defineFlags({
  INTERNAL_ROUTING_FF_TEST: {},
  ZELVAN_WEB_NEXT_BETA: {},
});

/**
 * Base64-encoded ids of games that stay hidden until a flag with the game's id is on. The ids are
 * encoded so that nobody can discover the games in the app's files.
 */
const G_HASHES: readonly string[] = getSetting('__HIDDEN_GAMES__').split(/[\s,]+/);

/** All flags of the platform. Use the `code` of an entry to look up the flag's value. */
export const flagDefinitions = {
  EXPERIMENTS,
  FEATURE,
  G_HASHES,
  ONBOARDING_MISSION_TAG: 'exp_onboarding_mission',
  INTERNAL_TESTING,
} as const;
