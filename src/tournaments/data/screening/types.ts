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

/** A step's type depends on whether `text`, `app_auth` or `platform_registration` is set. */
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
  /** The order is arbitrary. Steps that aren't listed aren't completed. */
  steps?: StepProgress[] | null;
}

export const PROGRESS_FIELDS = ['completed', 'steps'] as const;
