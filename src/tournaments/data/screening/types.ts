export const ScreeningStepType = {
  Text: 'TEXT',
  Auth: 'APP_AUTH',
  PlatformRegistration: 'PLATFORM_REGISTRATION',
} as const;
export type ScreeningStepType = (typeof ScreeningStepType)[keyof typeof ScreeningStepType];

export const ScreeningStepProgressStatus = {
  Incomplete: 'incomplete',
  Complete: 'complete',
  Unverified: 'unverified',
} as const;
export type ScreeningStepProgressStatus =
  (typeof ScreeningStepProgressStatus)[keyof typeof ScreeningStepProgressStatus];

/**
 * The type of a step depends on which of these fields is set: `text`, `app_auth` or
 * `platform_registration`.
 */
export interface ScreeningStep {
  id: string;
  optional?: boolean;
  text?: {
    id?: string;
    title?: string;
    description?: string;
    consent?: {message?: string} | null;
  } | null;
  app_auth?: {title?: string; space_id?: string} | null;
  platform_registration?: {title?: string; platform_id?: string} | null;
}

/** The steps that an organizer requires from all players of a championship. */
export interface Screening {
  id: string;
  enabled?: boolean;
  steps?: ScreeningStep[] | null;
}

export interface StepProgress {
  id: string;
  completed?: boolean;
  status?: ScreeningStepProgressStatus;
}

export interface ScreeningProgress {
  screening_id: string;
  user_id?: string;
  completed?: boolean;
  /** The steps in any order. A step that is missing from this list isn't completed. */
  steps?: StepProgress[] | null;
}

export const PROGRESS_FIELDS = ['completed', 'steps'] as const;
