/** Common names that every pharmacy and distributor has on its shelves. */
export const everydayMedicines = `
Paracetamol 500mg Tablet|Paracetamol 650mg Tablet|Paracetamol 125mg/5ml Syrup|Ibuprofen 400mg Tablet
Aceclofenac + Paracetamol 100/325mg Tablet|Diclofenac 50mg Tablet|Diclofenac 1% Gel|Amoxycillin 250mg Capsule
Amoxycillin 500mg Capsule|Amoxycillin + Clavulanic Acid 625mg Tablet|Azithromycin 250mg Tablet
Azithromycin 500mg Tablet|Cefixime 200mg Tablet|Ciprofloxacin 500mg Tablet|Ofloxacin 200mg Tablet
Metronidazole 400mg Tablet|Albendazole 400mg Tablet|Fluconazole 150mg Tablet|Clotrimazole 1% Cream
Pantoprazole 20mg Tablet|Pantoprazole 40mg Tablet|Rabeprazole 20mg Tablet|Omeprazole 20mg Capsule
Ondansetron 4mg Tablet|Domperidone 10mg Tablet|Loperamide 2mg Capsule|Oral Rehydration Salts 21.8g Sachet
Cetirizine 10mg Tablet|Cetirizine 5mg/5ml Syrup|Levocetirizine 5mg Tablet|Montelukast 10mg Tablet
Salbutamol 4mg Tablet|Metformin 500mg Tablet|Glimepiride 1mg Tablet|Amlodipine 5mg Tablet|Telmisartan 40mg Tablet
Losartan 50mg Tablet|Atenolol 50mg Tablet|Atorvastatin 10mg Tablet|Aspirin 75mg Tablet|Prednisolone 5mg Tablet
Levothyroxine 50mcg Tablet|Vitamin C 500mg Tablet|Folic Acid 5mg Tablet|Povidone Iodine 5% Ointment
`.trim().toUpperCase().split(/[|\n]/);
