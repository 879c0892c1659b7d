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

/** Its kind is told by the one sub-record that it has. */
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

/** What an organizer asks of every player before they may join. */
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
  /** In no order. A step that isn't listed isn't done. */
  steps?: StepProgress[] | null;
}

export const PROGRESS_FIELDS = ['completed', 'steps'] as const;
