/**
 * What medicines contain: substance, prescription class, HSN code, then for each form its strengths
 * with the usual price of a pack in rupees.
 */
export const substances = `
Paracetamol|OTC|30049069|Tablet 500mg=10 650mg=21;Syrup 125mg/5ml=38 250mg/5ml=47;Drops 100mg/ml=34;Injection 150mg/ml=29
Ibuprofen|OTC|30049063|Tablet 200mg=9 400mg=14;Suspension 100mg/5ml=31
Ibuprofen + Paracetamol|H|30049063|Tablet 400/325mg=19;Suspension 100/162.5mg=36
Aceclofenac|H|30049069|Tablet 100mg=38 200mg=72;Gel 1.5%=84
Aceclofenac + Paracetamol|H|30049069|Tablet 100/325mg=54
Diclofenac|H|30049069|Tablet 50mg=22 100mg=41;Injection 75mg/ml=12;Gel 1%=79;Spray 4%=165
Etoricoxib|H|30049069|Tablet 60mg=78 90mg=112 120mg=138
Tramadol|H1|30049069|Capsule 50mg=68;Injection 50mg/ml=26
Serratiopeptidase|H|30049099|Tablet 5mg=52 10mg=88
Amoxycillin|H|30041030|Capsule 250mg=42 500mg=76;Dry Syrup 125mg/5ml=44 250mg/5ml=68
Amoxycillin + Clavulanic Acid|H|30041030|Tablet 375mg=142 625mg=201;Dry Syrup 228.5mg/5ml=64 457mg/5ml=118;Injection 1.2g=128
Ampicillin + Cloxacillin|H|30041010|Capsule 250/250mg=58
Azithromycin|H|30042064|Tablet 250mg=71 500mg=119;Suspension 100mg/5ml=42 200mg/5ml=71
Cefixime|H1|30042019|Tablet 100mg=62 200mg=108;Dry Syrup 50mg/5ml=54 100mg/5ml=78
Cefpodoxime|H1|30042019|Tablet 100mg=112 200mg=178;Dry Syrup 50mg/5ml=82
Cefuroxime|H1|30042019|Tablet 250mg=198 500mg=372
Ceftriaxone|H1|30042019|Injection 250mg=31 500mg=46 1g=62
Cephalexin|H|30042061|Capsule 250mg=98 500mg=186
Ciprofloxacin|H|30042034|Tablet 250mg=24 500mg=42;Eye Drops 0.3%=18
Ofloxacin|H|30042034|Tablet 200mg=58 400mg=96;Eye Drops 0.3%=52
Ofloxacin + Ornidazole|H|30042034|Tablet 200/500mg=112;Suspension 50/125mg=62
Levofloxacin|H1|30042034|Tablet 250mg=54 500mg=91 750mg=128
Doxycycline|H|30042019|Capsule 100mg=38
Clarithromycin|H|30042064|Tablet 250mg=214 500mg=396
Linezolid|H1|30042019|Tablet 600mg=342
Nitrofurantoin|H|30049099|Capsule 100mg=118
Metronidazole|H|30049029|Tablet 200mg=9 400mg=17;Suspension 200mg/5ml=24;Gel 1%=48
Albendazole|OTC|30049029|Tablet 400mg=9;Suspension 200mg/5ml=22
Ivermectin|H|30049029|Tablet 6mg=148 12mg=286
Fluconazole|H|30049029|Tablet 150mg=12;Capsule 200mg=178
Itraconazole|H|30049029|Capsule 100mg=118 200mg=212
Terbinafine|H|30049029|Tablet 250mg=182;Cream 1%=78
Luliconazole|H|30049029|Cream 1%=224;Lotion 1%=318
Clotrimazole|OTC|30049029|Cream 1%=62;Powder 1%=88;Lotion 1%=96
Ketoconazole|H|30049029|Cream 2%=112;Shampoo 2%=248;Soap 2%=124
Acyclovir|H|30049099|Tablet 200mg=62 400mg=114 800mg=212;Cream 5%=58
Oseltamivir|H1|30049099|Capsule 75mg=486
Hydroxychloroquine|H|30049057|Tablet 200mg=68 300mg=104 400mg=142
Artemether + Lumefantrine|H|30049057|Tablet 80/480mg=128
Pantoprazole|H|30049039|Tablet 20mg=62 40mg=98;Injection 40mg=48
Pantoprazole + Domperidone|H|30049039|Capsule 40/30mg=142
Rabeprazole|H|30049039|Tablet 20mg=84
Rabeprazole + Domperidone|H|30049039|Capsule 20/30mg=128
Esomeprazole|H|30049039|Tablet 20mg=72 40mg=108
Omeprazole|H|30049039|Capsule 20mg=48
Famotidine|OTC|30049039|Tablet 20mg=6 40mg=11
Antacid with Simethicone|OTC|30049031|Suspension 170ml=98 200ml=112;Tablet Chewable=22;Sachet 5g=64
Ondansetron|H|30049039|Tablet 4mg=48 8mg=82;Syrup 2mg/5ml=38;Injection 2mg/ml=13
Domperidone|H|30049039|Tablet 10mg=32;Suspension 1mg/ml=44
Dicyclomine + Mefenamic Acid|H|30049039|Tablet 20/500mg=42
Drotaverine|H|30049039|Tablet 40mg=68 80mg=112;Injection 20mg/ml=22
Loperamide|H|30049039|Capsule 2mg=24
Racecadotril|H|30049039|Capsule 100mg=168;Sachet 15mg=118 30mg=162
Lactulose|OTC|30049039|Liquid 100ml=132 200ml=238
Bisacodyl|OTC|30049039|Tablet 5mg=12;Suppository 10mg=48
Ispaghula Husk|OTC|30049011|Powder 100g=148 200g=268;Sachet 3.5g=92
Oral Rehydration Salts|OTC|30049099|Sachet 21.8g=22;Liquid 200ml=31
Probiotic Blend|OTC|21069099|Capsule 5bn=148;Sachet 1g=132;Drops 10ml=212
Ursodeoxycholic Acid|H|30049039|Tablet 150mg=198 300mg=368
Cetirizine|OTC|30049022|Tablet 5mg=14 10mg=19;Syrup 5mg/5ml=38
Levocetirizine|G|30049022|Tablet 5mg=42 10mg=68;Syrup 2.5mg/5ml=52
Levocetirizine + Montelukast|H|30049022|Tablet 5/10mg=148;Syrup 2.5/4mg=92
Fexofenadine|H|30049022|Tablet 120mg=148 180mg=192
Montelukast|H|30049022|Tablet 4mg=98 5mg=112 10mg=162
Chlorpheniramine + Phenylephrine|G|30049022|Tablet Cold=38;Syrup 60ml=62;Drops 15ml=58
Dextromethorphan Cough Formula|H|30049022|Syrup 60ml=78 100ml=112
Ambroxol + Terbutaline|H|30049099|Syrup 60ml=72 100ml=118;Drops 15ml=68
Herbal Cough Formula|OTC|30049011|Syrup 100ml=88 200ml=152
Salbutamol|H|30049099|Tablet 2mg=7 4mg=11;Inhaler 100mcg=148;Respules 2.5mg=38
Budesonide|H|30043200|Inhaler 100mcg=248 200mcg=312;Respules 0.5mg=98 1mg=142
Formoterol + Budesonide|H|30043200|Rotacap 6/200mcg=218 6/400mcg=292;Inhaler 6/200mcg=398
Xylometazoline|OTC|30049099|Nasal Spray 0.1%=92;Drops 0.05%=68
Fluticasone|H|30043200|Nasal Spray 50mcg=318;Cream 0.05%=168
Metformin|G|30049099|Tablet 500mg=19 850mg=31 1000mg=42
Glimepiride|H|30049099|Tablet 1mg=48 2mg=78
Glimepiride + Metformin|H|30049099|Tablet 1/500mg=92 2/500mg=128
Vildagliptin|H|30049099|Tablet 50mg=92
Sitagliptin|H|30049099|Tablet 50mg=118 100mg=192
Sitagliptin + Metformin|H|30049099|Tablet 50/500mg=142 50/1000mg=164
Dapagliflozin|H|30049099|Tablet 5mg=92 10mg=128
Teneligliptin|H|30049099|Tablet 20mg=98
Voglibose|H|30049099|Tablet 0.2mg=78 0.3mg=108
Insulin Human 30/70|C|30043110|Injection 40IU/ml=148 100IU/ml=412
Insulin Glargine|C|30043110|Injection 100IU/ml=642
Amlodipine|H|30049079|Tablet 2.5mg=19 5mg=28 10mg=52
Telmisartan|H|30049079|Tablet 20mg=41 40mg=74 80mg=128
Telmisartan + Amlodipine|H|30049079|Tablet 40/5mg=118
Telmisartan + Hydrochlorothiazide|H|30049079|Tablet 40/12.5mg=122
Losartan|H|30049079|Tablet 25mg=38 50mg=68
Ramipril|H|30049079|Capsule 2.5mg=62 5mg=98
Metoprolol|H|30049079|Tablet 25mg=48 50mg=72
Atenolol|H|30049079|Tablet 25mg=21 50mg=32
Bisoprolol|H|30049079|Tablet 2.5mg=62 5mg=88
Atorvastatin|H|30049079|Tablet 10mg=58 20mg=102 40mg=168
Rosuvastatin|H|30049079|Tablet 5mg=78 10mg=132 20mg=212
Clopidogrel|H|30049079|Tablet 75mg=72
Clopidogrel + Aspirin|H|30049079|Capsule 75/75mg=58
Aspirin|H|30049069|Tablet 75mg=4 150mg=7
Furosemide|H|30049079|Tablet 40mg=8;Injection 10mg/ml=6
Torsemide|H|30049079|Tablet 10mg=48 20mg=82
Spironolactone|H|30049079|Tablet 25mg=28 50mg=48
Levothyroxine|H|30043919|Tablet 25mcg=92 50mcg=112 100mcg=148
Carbimazole|H|30043919|Tablet 5mg=38 10mg=62
Prednisolone|H|30043200|Tablet 5mg=9 10mg=16;Syrup 5mg/5ml=48
Deflazacort|H|30043200|Tablet 6mg=98 30mg=392
Dexamethasone|H|30043200|Tablet 0.5mg=4;Injection 4mg/ml=11
Gabapentin|H|30049087|Capsule 100mg=78 300mg=168
Pregabalin|H1|30049087|Capsule 75mg=142 150mg=248
Pregabalin + Methylcobalamin|H1|30049087|Capsule 75/1500mcg=188
Escitalopram|H|30049087|Tablet 5mg=52 10mg=88
Clonazepam|H1|30049087|Tablet 0.25mg=28 0.5mg=42
Amitriptyline|H|30049087|Tablet 10mg=26 25mg=41
Levetiracetam|H|30049087|Tablet 250mg=78 500mg=142;Syrup 100mg/ml=248
Sodium Valproate|H|30049087|Tablet 200mg=48 500mg=98
Methylphenidate|X|30049087|Tablet 5mg=112
Methylcobalamin|H|30045039|Tablet 500mcg=92 1500mcg=148;Injection 500mcg/ml=42
Vitamin B Complex|OTC|30045039|Capsule Daily=42;Syrup 200ml=128;Injection 2ml=18
Vitamin C|OTC|30045039|Tablet 500mg=28;Drops 100mg/ml=62
Vitamin D3|H|30045039|Capsule 60000IU=132;Sachet 60000IU=118;Drops 400IU/ml=84
Vitamin E|OTC|30045039|Soft Gelatin Capsule 200mg=24 400mg=38
Multivitamin with Zinc|OTC|30045010|Tablet Daily=88;Syrup 200ml=142;Drops 15ml=68
Calcium + Vitamin D3|OTC|30045010|Tablet 500mg/250IU=98;Suspension 200ml=148
Iron + Folic Acid|H|30045010|Tablet 100mg/1.5mg=112;Syrup 200ml=162;Drops 15ml=78
Folic Acid|OTC|30045010|Tablet 5mg=18
Protein Supplement|OTC|21069099|Powder 200g=312 400g=568
Infant Milk Formula|OTC|19011010|Powder 400g=428
Tamsulosin|H|30049099|Capsule 0.4mg=188
Sildenafil|H|30049099|Tablet 50mg=212 100mg=338
Levonorgestrel|H|30066010|Tablet 1.5mg=92
Progesterone|H|30043919|Soft Gelatin Capsule 100mg=212 200mg=368
Tranexamic Acid|H|30049099|Tablet 500mg=188;Injection 100mg/ml=58
Mupirocin|H|30049099|Ointment 2%=118
Fusidic Acid|H|30049099|Cream 2%=128
Silver Sulfadiazine|H|30049099|Cream 1%=62
Povidone Iodine|OTC|30049087|Ointment 5%=58;Liquid 100ml=92 500ml=312;Mouthwash 100ml=128
Betamethasone|H|30043200|Cream 0.1%=48;Lotion 0.1%=88
Calamine|OTC|30049099|Lotion 50ml=88 100ml=142
Permethrin|H|30049099|Cream 5%=72;Lotion 1%=98
Adapalene + Clindamycin|H|30049099|Gel 15g=268
Minoxidil|H|30049099|Liquid 5%=612
Moxifloxacin|H1|30042034|Eye Drops 0.5%=142;Tablet 400mg=318
Carboxymethylcellulose|OTC|30049099|Eye Drops 0.5%=148 1%=188
Timolol|H|30049099|Eye Drops 0.5%=68
Tobramycin|H|30042019|Eye Drops 0.3%=98
Ear Wax Softener|OTC|30049099|Ear Drops 10ml=78
Pain Relief Balm|OTC|30049011|Ointment 10g=42 25g=92;Spray 55g=188
Antiseptic|OTC|38089400|Liquid 100ml=58 200ml=104 500ml=218
Fluoride|OTC|33061020|Toothpaste 70g=98 100g=138
Hand Sanitizer|OTC|38089400|Gel 50ml=25 200ml=92
Moisturiser|OTC|33049910|Lotion 100ml=212 200ml=388;Cream 50g=248
Sunscreen SPF 50|OTC|33049910|Cream 50g=428;Gel 50g=462
Mild Baby Cleanser|OTC|34011190|Soap 75g=68;Shampoo 100ml=148
Blood Glucose Test|OTC|38221990|Strip 50pcs=842
Disposable Needle|OTC|90183100|Syringe 2ml=6 5ml=9 10ml=14
Crepe Support|OTC|30059040|Bandage 6cm=128 8cm=162 10cm=198
Surgical Cotton|OTC|30059040|Roll 50g=32 100g=58 500g=228
Digital Thermometer|OTC|90251110|Device Standard=188
`;
