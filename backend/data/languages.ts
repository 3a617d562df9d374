/** Code, name in English and name in its own script. Ids follow the order; English has 1. */
const names = [
  ['en', 'English', 'English'],
  ['hi', 'Hindi', 'हिन्दी'],
  ['mr', 'Marathi', 'मराठी'],
  ['gu', 'Gujarati', 'ગુજરાતી'],
  ['bn', 'Bengali', 'বাংলা'],
  ['ta', 'Tamil', 'தமிழ்'],
  ['te', 'Telugu', 'తెలుగు'],
  ['kn', 'Kannada', 'ಕನ್ನಡ'],
  ['ml', 'Malayalam', 'മലയാളം'],
  ['pa', 'Punjabi', 'ਪੰਜਾਬੀ'],
  ['or', 'Odia', 'ଓଡ଼ିଆ'],
  ['as', 'Assamese', 'অসমীয়া'],
  ['ur', 'Urdu', 'اردو'],
];

export const languages = names.map(([code, english, vernacular], index) => ({
  language_id: index + 1,
  langauge_code: code, // spelt so on the wire
  language_name_in_english: english,
  language_name_in_vernacular: vernacular,
  is_indian: true,
}));
