/** District and state, then the district's pin codes. */
export const pincodes = `
New Delhi, Delhi: 110001
Pune, Maharashtra: 411004 411030
Lucknow, Uttar Pradesh: 226001 226010
Ernakulam, Kerala: 682016
`;
