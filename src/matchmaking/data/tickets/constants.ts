/**
 * Holds the display data of ticket statuses, the competition types and the messages by error code,
 * with `as const` keeping every string as a literal type.
 */
export const TICKET_CONSTANTS = {
  STATUS_TYPES: {
    open: {label: 'UNRESOLVED', value: 'open', icon: 'icon-warning_icon'},
    inProgress: {label: 'IN-PROGRESS', value: 'inProgress', icon: 'icon-tools_icon'},
    closed: {label: 'SOLVED', value: 'closed', icon: 'icon-finished_icon'},
  },
  COMPETITION_TYPES: {
    championship: {value: 'championship'},
    tournament: {value: 'tournament'},
    hub: {value: 'hub'},
  },
  ERRORS: {
    403: {message: 'ERROR-DEFAULT-403'},
    tickets_0: {message: 'ERROR-TICKETS-DISABLED'},
  },
} as const;
