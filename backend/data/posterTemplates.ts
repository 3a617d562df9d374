import { addressOf } from './content.ts';

/** Lies under the texts of a poster, 1080 × 1161: the price stands in the shape on the left, the rest from 520 on. */
const drawing = (shapes: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="1080" height="1161" viewBox="0 0 1080 1161">${shapes}</svg>`;

const template = (ad_template_id: number, template_name: string, shapes: string) => ({
  ad_template_id,
  template_name,
  stock_ad_template_name: template_name,
  template_thumbnail_url: addressOf(`poster-${ad_template_id}`),
  template_background: drawing(shapes),
});

export const posterTemplates = [
  template(
    1,
    'Wave',
    `<path d="M0 470C250 380 420 560 700 470S1000 400 1080 430V1161H0z" fill="$$primary_color$$"/>
     <circle cx="242" cy="326" r="196" fill="$$secondary_color$$"/>`,
  ),
  template(
    2,
    'Slope',
    `<path d="M0 480L1080 330V1161H0z" fill="$$primary_color$$"/><path d="M0 480L1080 330v24L0 504z" fill="$$secondary_color$$"/>
     <rect x="60" y="220" width="365" height="220" rx="28" fill="$$secondary_color$$"/>`,
  ),
  template(
    3,
    'Hill',
    `<ellipse cx="540" cy="1060" rx="900" ry="640" fill="$$primary_color$$"/>
     <path d="M242 126l58 46 74-10 22 71 68 31-24 70 40 63-58 46-6 74-74 2-50 55-66-34-70 25-38-64-74-12 2-74-56-49 39-63-19-72 69-27 28-69 74 15z" transform="translate(52 20) scale(.78)" fill="$$secondary_color$$"/>`,
  ),
  template(
    4,
    'Steps',
    `<path d="M0 460h540v-60h270v-60h270v821H0z" fill="$$primary_color$$"/><path d="M0 460h540v-60h270v-60h270v20H830v60H560v60H0z" fill="$$secondary_color$$"/>
     <path d="M0 220h440l-50 110 50 110H0z" fill="$$secondary_color$$"/>`,
  ),
];
