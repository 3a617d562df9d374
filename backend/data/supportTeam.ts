import { addressOf } from './content.ts';

/** Invented people. */
const team: [name: string, designation: string, college: string, domain: string, linkedin?: string][] = [
  ['Revathi Subramaniam', 'Founder & CEO', 'College of Pharmacy, Madurai', 'Pharmacy Retail', 'revathi-subramaniam'],
  ['Kabir Malhotra', 'Founder & CTO', 'Institute of Technology, Patiala', 'Engineering', 'kabir-malhotra'],
  ['Anagha Deshpande', 'Head of Product', 'School of Design, Nashik', 'Product & Design', 'anagha-deshpande'],
  ['Joseph Lyngdoh', 'Head of Support', 'St. Mary’s College, Shillong', 'Customer Happiness', 'joseph-lyngdoh'],
  ['Farida Contractor', 'Support Specialist', 'Commerce College, Bharuch', 'Billing & GST'],
  ['Sukhdev Randhawa', 'Support Specialist', 'Science College, Ludhiana', 'Stock & Purchases'],
];

const teamMembers = team.map(([member_name, member_designation, member_college, member_domain, page], index) => ({
  member_id: index + 1,
  member_name,
  member_designation,
  member_college,
  member_domain,
  is_linkedin_present: page !== undefined,
  linkedin_link: page ? `https://www.linkedin.com/in/${page}-practice` : '',
  member_img_url: addressOf(`team-${index + 1}`),
}));

const memberNamed = (name: string) => teamMembers.find(({ member_name }) => member_name === name)!;

/** Who answers tickets. */
export const [billing, goods] = [memberNamed('Farida Contractor'), memberNamed('Sukhdev Randhawa')];

/** What the company tells about itself. */
export const companyData = {
  team_members: teamMembers,
  our_beginning_images: [1, 2, 3].map((number) => ({ beginning_img_url: addressOf(`beginning-${number}`) })),
  ov_business_count: 21000,
  ov_district_count: 430,
  ov_playstore_rating: 4.7,
  our_values_img_url: addressOf('our-values'),
};
