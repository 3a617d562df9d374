/** Invented makers of medicines; the first ones are the popular companies. */
export const companies = `
Aruvexa Lifesciences|Medovanta Remedies|Kestrava Pharma|Nilgriva Healthcare|Sanjorva Labs|Tavrisha Biotech
Ovaquil Formulations|Brindavex Pharma|Zorvanti Lifecare|Pelquora Drugs|Ikshanta Laboratories|Varnoxa Healthcare
Dharivex Remedies|Quorvana Pharma|Hemadrix Labs|Jalorvi Biosciences|Murtavelle Drugs|Yamorva Healthcare
Girnavex Pharma|Ulhanta Lifesciences|Chandrivo Remedies|Plovanta Labs|Torvisha Pharma|Wavriksha Healthcare
Ferovaksh Drugs|Rudravelle Pharma|Samrivex Biotech|Ekorvani Formulations|Bhadrolix Labs|Namrovia Lifecare
Keshvorin Remedies|Lakshovex Pharma|Oritavya Drugs|Vindorva Healthcare|Parvexia Labs|Gomtrivo Biotech
Adhirova Pharma|Tungvexa Remedies|Shravonix Lifesciences|Mekhlova Drugs|Divarnex Formulations|Prithovelle Labs
Kavorisha Pharma|Jyotrivex Healthcare|Abhronova Remedies|Sindhuvex Drugs|Urvoxine Labs|Nandrivelle Pharma
`.trim().split(/[|\n]/);
