/*
 * Answers questions about single steps and about a user's progress through them. A step's kind
 * follows from which of its sections is set, and its completion is looked up by ID in the separate
 * progress record.
 */
import {type ScreeningProgress, type ScreeningStep, ScreeningStepProgressStatus} from './types';

type StepKind = 'text' | 'app_auth' | 'platform_registration';

/**
 * A section counts as soon as it is an object, even an empty one. Null and undefined don't count.
 */
export const isStepSubtype = (step: ScreeningStep, kind: StepKind): boolean => Boolean(step[kind]);
export const isTextStep = (step: ScreeningStep) => isStepSubtype(step, 'text');
export const isAuthStep = (step: ScreeningStep) => isStepSubtype(step, 'app_auth');
export const isPlatformStep = (step: ScreeningStep) => isStepSubtype(step, 'platform_registration');

/**
 * Only the first section that is set is used. If it has no title, the result is undefined, even if
 * a later section has one.
 */
export const getStepTitle = (step: ScreeningStep): string | undefined =>
  (step.app_auth ?? step.platform_registration ?? step.text)?.title;

/**
 * Reads the `completed` flag and not `status`. Missing progress or a missing entry gives false.
 */
export const isStepComplete = (progress: ScreeningProgress | undefined, stepId: string): boolean =>
  Boolean(progress?.steps?.some(step => step?.id === stepId && step.completed));

/** Whether the server still has to verify a step that the player has completed outside the app. */
export const hasUnverifiedStep = (progress?: ScreeningProgress): boolean =>
  Boolean(
    progress?.steps?.some(
      step => step?.status?.toLowerCase() === ScreeningStepProgressStatus.Unverified,
    ),
  );
