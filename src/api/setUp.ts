import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

export type SetUpStep = {
  title?: string;
  subtitle?: string;
  is_complete?: boolean;
  additional_action?: string;
  deep_link?: string;
};

export const getAccountSetup = () =>
  fetchAPI<{ setup_account_steps: SetUpStep[]; completed_step_count: number; total_step_count: number }>(
    apiEndpoints.business_get_account_setup,
    {},
    'node',
  );

export type Checklist = {
  header?: string;
  /** In percent. */
  completion?: number | null;
  body_header?: string;
  body?: string;
  button_text?: string;
  app_deeplink?: string;
};

/** Serves the checklist and the question whether the user would recommend the application. */
export const getGettingStarted = () =>
  fetchAPI<{ task_count?: number; getting_started?: Checklist | null; nps_visibility?: boolean; nps?: number }>(
    apiEndpoints.mobileapp_getting_started,
  );

export const submitScore = (nps: number) => fetchAPI(apiEndpoints.mobileapp_submit_nps_survey, { nps });
