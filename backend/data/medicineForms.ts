/** Dosage forms with the usual units per pack, if there is one. */
export const medicineForms: Record<string, number | null> = {
  Tablet: 10, Capsule: 10, 'Soft Gelatin Capsule': 10, Syrup: 1, Suspension: 1, 'Dry Syrup': 1, Drops: 1,
  Injection: 1, Cream: 1, Ointment: 1, Gel: 1, Lotion: 1, Inhaler: 1, Rotacap: 30, Respules: 5, Sachet: 10,
  Powder: 1, 'Eye Drops': 1, 'Ear Drops': 1, 'Nasal Spray': 1, Spray: 1, Suppository: 5, Soap: 1, Shampoo: 1,
  Mouthwash: 1, Toothpaste: 1, Liquid: 1, Strip: 50, Syringe: 1, Bandage: 1, Device: 1, Kit: null, Roll: null,
};
