/*
 * Fetches the figures, pictures and team members that present the company, each of them optional.
 */
import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

type TeamMember = {
  member_name?: string;
  member_designation?: string;
  member_college?: string;
  member_domain?: string;
  is_linkedin_present?: boolean;
  linkedin_link?: string;
  member_img_url?: string;
};

export type CompanyData = {
  team_members?: TeamMember[];
  our_beginning_images?: { beginning_img_url?: string }[];
  ov_business_count?: number;
  ov_district_count?: number;
  /**
   * May arrive as text, so convert it before calculating: '4.5' + 1 gives '4.51'.
   */
  ov_playstore_rating?: number | string;
  our_values_img_url?: string;
};

export const getTeamInformation = () => fetchAPI<CompanyData>(apiEndpoints.get_team_information);
