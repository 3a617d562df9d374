export const specializations = `
  General Physician, Cardiologist, Dermatologist, Paediatrician, Gynaecologist, Orthopaedic Surgeon, ENT Specialist,
  Ophthalmologist, Neurologist, Psychiatrist, Endocrinologist, Gastroenterologist, Pulmonologist, Nephrologist,
  Urologist, Oncologist, Rheumatologist, Dentist, General Surgeon, Ayurvedic Physician, Homoeopathic Physician
`
  .trim()
  .split(/,\s+/);
