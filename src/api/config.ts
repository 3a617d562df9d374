/**
 * What is fixed when the application is built. Settings come from the environment of the build:
 *
 * EXPO_PUBLIC_STAGING=1            use the staging back ends
 * EXPO_PUBLIC_PROD_<BACK END>_URL, EXPO_PUBLIC_STAGING_<BACK END>_URL
 *                                  address of each back end (PYTHON, NODE, NODE_CRM, REPORT)
 * EXPO_PUBLIC_PRACTICE_URL         where the practice back end is, such as http://192.168.1.5:8080; unset, a page
 *                                  asks the server that it came from
 * EXPO_PUBLIC_WEB_HOST             host of the web application, whose links open this one
 * EXPO_PUBLIC_SUPPORT_PHONE        support line: country code and number, digits only
 * EXPO_PUBLIC_SUPPORT_EMAIL        support e-mail address
 * EXPO_PUBLIC_OFFICE_ADDRESS       postal address of the company, also in the terms and the privacy policy
 * EXPO_PUBLIC_COMPANY_NAME         name of the company, in its legal notice
 * EXPO_PUBLIC_COMPANY_SITE         its web site
 * EXPO_PUBLIC_SHORT_LINK_URL       where short links to this application begin
 * EXPO_PUBLIC_WHATSAPP_HOST        host of the links that open a chat in WhatsApp
 * EXPO_PUBLIC_STORE_PAGE           the application's own page in the app store
 * EXPO_PUBLIC_WEB_PUSH_KEY         public key of the push service's application server
 * EXPO_PUBLIC_SENTRY_DSN           where crashes are reported; unset: nowhere (platform/crashReporter.ts)
 *
 * The build replaces only `process.env.EXPO_PUBLIC_...` written out in full, so never look a name up.
 * All of them end up readable in the application: no secrets here.
 */
import { Platform } from 'react-native';

export const is_live = process.env.EXPO_PUBLIC_STAGING !== '1';

/** Goes with every request; the back end compares it with the newest build. */
export const App_Version_Code = 101;
export const App_Version = 'v12.3';

export const API_BASE_URL_POINTERS = {
  python: 'python',
  node: 'node',
  node_crm: 'node_crm',
  report: 'report',
} as const;
export type BackEnd = keyof typeof API_BASE_URL_POINTERS;

// A back end without an address of its own is played by the practice back end.
const practiceUrl = process.env.EXPO_PUBLIC_PRACTICE_URL || (Platform.OS === 'web' ? window.location.origin : '');

function baseUrl(setting: string | undefined, backEnd: BackEnd) {
  if (setting) return setting.endsWith('/') ? setting : `${setting}/`;
  return practiceUrl && `${practiceUrl.replace(/\/+$/, '')}/backend/${backEnd}/`;
}

export const PROD_BASE_URLS: Record<BackEnd, string> = {
  python: baseUrl(process.env.EXPO_PUBLIC_PROD_PYTHON_URL, 'python'),
  node: baseUrl(process.env.EXPO_PUBLIC_PROD_NODE_URL, 'node'),
  node_crm: baseUrl(process.env.EXPO_PUBLIC_PROD_NODE_CRM_URL, 'node_crm'),
  report: baseUrl(process.env.EXPO_PUBLIC_PROD_REPORT_URL, 'report'),
};

export const STAGING_BASE_URLS: Record<BackEnd, string> = {
  python: baseUrl(process.env.EXPO_PUBLIC_STAGING_PYTHON_URL, 'python'),
  node: baseUrl(process.env.EXPO_PUBLIC_STAGING_NODE_URL, 'node'),
  node_crm: baseUrl(process.env.EXPO_PUBLIC_STAGING_NODE_CRM_URL, 'node_crm'),
  report: baseUrl(process.env.EXPO_PUBLIC_STAGING_REPORT_URL, 'report'),
};

/** The web application's address: links that begin with it open this application. */
export const webPrefix = `https://${process.env.EXPO_PUBLIC_WEB_HOST || 'app.orvanta.example'}/`;

/** The default has the right form and belongs to no server. */
export const WEB_PUSH_KEY =
  process.env.EXPO_PUBLIC_WEB_PUSH_KEY ||
  'BDajfaHTyz5EtLabzooXCviOzU9kPAUqIY7aNnPRmXK9AtmvFp--Mohq6R6_bVycG9M3V2EjUWvweYzt0fN7pxc';

export const contacts = { supportPhone: process.env.EXPO_PUBLIC_SUPPORT_PHONE || '919000000000' };

/** Who runs the service. */
export const company = {
  name: process.env.EXPO_PUBLIC_COMPANY_NAME || 'Orvanta',
  site: process.env.EXPO_PUBLIC_COMPANY_SITE || 'https://www.orvanta.example',
  email: process.env.EXPO_PUBLIC_SUPPORT_EMAIL || 'support@orvanta.example',
};

export const shortLinkDomain = process.env.EXPO_PUBLIC_SHORT_LINK_URL || 'https://go.orvanta.example';

const officeAddress = process.env.EXPO_PUBLIC_OFFICE_ADDRESS || '1 Sample Road, Bengaluru, Karnataka 560001, India';

/** The support card of the phone book. Its numbers are replaced before it is written. */
export const orvanta_contact = {
  recordID: 'orvanta',
  company: 'Orvanta Support',
  emailAddresses: [{ label: 'work', email: company.email }],
  phoneNumbers: [{ label: 'mobile', number: `+${contacts.supportPhone}` }],
  hasThumbnail: true,
  postalAddresses: [
    {
      label: 'Office',
      formattedAddress: officeAddress,
      street: officeAddress,
      pobox: '',
      neighborhood: '',
      city: '',
      region: '',
      state: '',
      postCode: '',
      country: '',
    },
  ],
  department: 'Sales & Support',
  isStarred: true,
};

/** Links that open a chat in WhatsApp. */
export const whatsAppHost = process.env.EXPO_PUBLIC_WHATSAPP_HOST || 'wa.me';

/** As in `app.config.js`. No later release can change it. */
export const applicationId = 'com.orvanta';

/** The application's own page in the app store. */
export const storePage = process.env.EXPO_PUBLIC_STORE_PAGE || `market://details?id=${applicationId}`;
