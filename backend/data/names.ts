/** Parts of invented names of people and shops. */
const words = (text: string) => text.trim().split(/\s+/);

export const firstNames = words(`
  Aarti Abhay Ajit Amrita Anand Anjali Arvind Asmita Bharat Bhavna Chetan Deepa Devika Dilip Farida Ganesh Gauri
  Harish Hema Imtiaz Indira Jagdish Jyoti Kamal Kavita Kishor Lata Leela Madhav Manisha Meenal Mohan Nandini Naresh
  Nazneen Neha Omkar Pallavi Pradeep Pushpa Raghav Rekha Rohini Sadhana Salim Sanjay Savitri Shalini Shyam Sudha
  Suresh Tara Uday Usha Vasant Vidya Vijay Yashoda Zubeida Zaheer
`);
export const lastNames = words(`
  Ansari Apte Bapat Barve Chavan Dalvi Deshmukh Gadre Gokhale Inamdar Jagtap Joshi Kadam Kamat Kulkarni Lele Mahajan
  Mane Nair Naik Oak Pandit Pathan Phadke Pillai Rane Sathe Sawant Shaikh Shetty Tambe Thakur Upadhye Vaidya Wagle
`);
export const shopPlaces = words(`
  Ambika Arunodaya Bhagirathi Chitrakut Dhanvel Gulmohar Hariyali Indrayani Jaldhara Kadamba Krishnai Madhuban
  Malhar Nandanvan Nilgagan Palash Parijat Sanjeevan Saptarang Shivneri Suvarna Tulsidham Udayan Vasundhara
`);
export const shopNames = ['Medical Stores', 'Medicals', 'Pharmacy', 'Chemists', 'Medico', 'Drug Stores', 'Medical Hall',
  'Health Mart', 'Aushadhi Bhandar', 'Medicine Point', 'Dawakhana', 'Surgicals', 'Wellness', 'Care Chemist'];
