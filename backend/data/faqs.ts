/** Questions about this very application. Keep the answers true: they name its screens and buttons. */
const categories: [name: string, ...questions: [question: string, answer: string, more?: string, video?: string][]][] = [
  [
    'Getting Started',
    [
      'How do I sign in on a new phone?',
      'Enter your mobile number and the one-time password that comes by SMS. Then set a 4-digit password for this phone.',
      'Your records are not on the old phone alone: everything that was saved is there as soon as you have signed in.',
    ],
    [
      'I have forgotten my 4-digit password. What now?',
      'Sign in again with your mobile number and a one-time password, and set a new one.',
      'The 4-digit password only locks this phone. Your records are not touched.',
    ],
    [
      'Why does it say that too many devices are logged in?',
      'A business can be open on a limited number of devices at once. The screen lists them: log out one that you no longer use, and go on.',
      'An employee has to ask the owner to do it, with “Contact Owner”.',
    ],
    [
      'How do I change the language?',
      'Open More, then Account settings, and choose your Preferred Language.',
    ],
    [
      'Can I have more than one shop?',
      'Yes. The owner presses “Add Business” at the top of the home screen. If you have several shops, you find “Switch business” there, and under it “Add New Firm or Branch”.',
      'Each shop has its own stock, bills, customers and users.',
    ],
  ],
  [
    'Sales',
    [
      'How do I make a sale bill?',
      'Open Sales and press “Create New Sale”. Choose the customer, add the products with “Search to Add” or “Scan to Add”, check the payment and save.',
      'For a customer without a name choose “Cash Sale”.',
      'practice-01',
    ],
    [
      'I left a bill half done. Is it lost?',
      'No. An open bill is kept as a draft while you write it, also when the phone switches off. You find it under Sales by Date.',
    ],
    [
      'How do I give a discount on the whole bill?',
      'Enter it under Bill Discount, in percent or in rupees, and press “Apply to Products”.',
      'It is spread over the products, so that GST is worked out on what the customer really pays.',
    ],
    [
      'How do I delete or change a saved bill?',
      'Open the invoice under Sales. You can edit or delete it there, if your permissions allow it.',
      'The stock and the balance of the customer follow the change at once.',
    ],
    [
      'A customer returns goods and wants a refund. What do I do?',
      'Open the invoice under Sales, press “Edit Sale” and lower the quantity, or delete a product that comes back whole. If it was paid already, “Give Back” is the money for the customer.',
      'If everything comes back, press “Delete Invoice” instead. The goods are in stock again at once.',
    ],
    [
      'How do I set returned goods off against a bill?',
      'Choose the customer in a new sale and press Sale Return. Tick the returns and enter the amount to adjust.',
      'The bill then asks only for what is left to pay.',
    ],
    [
      'What is a Delivery Challan?',
      'It goes with goods that are not billed yet. Choose it in place of Invoice at the top of a new sale.',
      'Challans have a number sequence of their own.',
    ],
  ],
  [
    'Purchases',
    [
      'How do I enter a purchase bill?',
      'Open Purchase, press “Add Purchase” and choose “Add Bill Manually”. Enter distributor, invoice number and date, then the products with their batches.',
      'The products are in stock as soon as the bill is saved.',
      'practice-02',
    ],
    [
      'Can I photograph a bill instead of typing it?',
      'Yes. Press “Add Purchase” and choose the camera. Take a picture of the bill, then check what was read before you save it.',
      'A product that was not recognised is matched by hand once, and known the next time.',
      'practice-05',
    ],
    [
      'How do I import a CSV file from my distributor?',
      'Press “Add Purchase”, choose the CSV import and pick the file that your distributor sent you.',
      undefined,
      'practice-04',
    ],
    [
      'How do I set goods that I returned off against a purchase?',
      'Choose the distributor in a new purchase and press Purchase Return. Tick the returns and enter the amount to adjust.',
    ],
    [
      'Why am I warned of a duplicate invoice number?',
      'A bill of the same distributor with this number is already saved. Open it from the purchases and compare before you save a second one.',
    ],
  ],
  [
    'Stock',
    [
      'How do I add a product to my stock?',
      'Open Stock and add an item. Search for the product and enter batch, expiry, MRP and quantity.',
      'A product that the catalogue does not know can be created with “Create Product”.',
    ],
    [
      'How do I see which medicines expire soon?',
      'The home screen shows what expires next. In Stock the filter sorts out what has expired, and what will.',
    ],
    [
      'The quantity on the shelf is not the one shown. What do I do?',
      'Open the product in Stock, then its batches, choose “Edit Batch” and correct the quantity.',
      'The correction stays in the statement of the product, so that it can be explained later.',
    ],
    [
      'How do I see what runs out?',
      'The home screen lists the fast selling products that are low in stock. In Stock you can sort by quantity, lowest first.',
    ],
    [
      'Can I write down where a product lies in the shop?',
      'Yes: enter the rack or shelf as Stock Location. It is shown when you look for the product, and can be printed on the invoice.',
    ],
  ],
  [
    'Customers & Distributors',
    [
      'How do I see what a customer owes me?',
      'Open Sales. The list of customers shows the balance of each, and can be sorted by it.',
      '“You\'ll receive” means that the customer owes you.',
    ],
    [
      'How do I remind a customer of a due payment?',
      'Open the customer and press Remind on a bill that is not paid. WhatsApp opens with the message ready to be sent.',
    ],
    [
      'I have the same customer twice. Can I join the two?',
      'Yes. Open the one that you do not need, choose “Merge & Delete” and pick the one that stays.',
      'Bills, payments and balance move over to it.',
    ],
    [
      'How do I send a customer the statement of account?',
      'Open the customer, choose “Download Statement” and the dates, and send the PDF or the Excel file.',
    ],
    [
      'How do I enter what a party owed before I began with Orvanta?',
      'Enter it as Opening Balance in the form of the customer or distributor, with the side that has to pay.',
    ],
  ],
  [
    'Payments & Bank',
    [
      'How do I record a payment from a customer?',
      'Open the customer under Sales and press “Add Payment”. Choose the account, enter the amount and the bills that it pays.',
      'The bills that the amount pays are ticked for you.',
    ],
    [
      'How do I add my bank account?',
      'Open More, then Cash and Bank Accounts, and press “Add New Account”. The IFSC code finds the bank and its branch.',
      undefined,
      'practice-03',
    ],
    [
      'A cheque has bounced. What do I do?',
      'Open Cash and Bank Accounts, then the cleared cheques, and choose “Revert Cheque to Open”.',
      'The amount is taken out of the bank account again.',
    ],
    [
      'The cash in the drawer differs from Cash-in-Hand. How do I correct it?',
      'Open Cash and Bank Accounts, press Cash-in-Hand and choose “Add or Reduce Balance”.',
    ],
  ],
  [
    'Reports & Expenses',
    [
      'Where do I find my GST reports?',
      'Open More, then Business Reports, and choose the GST reports. Pick the dates and download the file for your accountant.',
    ],
    [
      'Why can I not open the reports?',
      'The owner decides who sees them. Ask for the permission under Manage User & devices.',
    ],
    [
      'How do I note rent, salaries and other expenses?',
      'Open More, then Business Expenses, and add one with its amount and category.',
      'Expenses lower the profit that the home screen shows.',
    ],
    [
      'What does the profit on the home screen mean?',
      'The profit of the bills in the period, less the expenses of the same days.',
    ],
  ],
  [
    'Settings & Users',
    [
      'How do I let my staff use the application?',
      'Open More, then Manage User & devices, and add a user with name and mobile number. The number is confirmed with a one-time password.',
      'Then choose what this person may see and change.',
    ],
    [
      'How do I change the number of my next invoice?',
      'Open More, then Prefixes & Sequences. The prefix and the next number are set there for each kind of document.',
    ],
    [
      'Can my logo and signature stand on the invoice?',
      'Yes. Open More, then Invoice Settings, and add your logo, a signature, bank details or a payment QR code.',
    ],
    [
      'How do I print bills on a receipt printer?',
      'Open More, then Thermal Printer Settings, enter the width of the paper and switch on the thermal print.',
    ],
    [
      'Can I work on a computer too?',
      'Yes. Open More, then Orvanta on Desktop. Phone and computer work on the same books, and the phone can scan packs for the bill on the computer.',
    ],
  ],
  [
    'Refer & Earn',
    [
      'How do I refer another pharmacy?',
      'Share your referral code from this page. The other pharmacy enters it while registering, under “Do you have a Referral Code?”.',
    ],
    [
      'Where do I see whom I have referred?',
      'Press “Check Wallet Balance”. Each pharmacy that registered with your code is listed under Your Referral Status.',
    ],
    [
      'When is the reward added to my wallet?',
      'Once it has been credited, the pharmacy is marked so in your wallet, with the amount. Until then you can remind its owner there.',
    ],
    [
      'How does the money reach my bank account?',
      'Open the wallet and press “Withdraw Balance” to add the account. To have the money paid out, please contact support.',
    ],
  ],
];

const ANSWERED_ON = '2025-11-04';

/** The languages know each category by a number of its own, which is the same here. */
export const faqCategories = categories.map(([faq_category_name], index) => ({
  faq_category_id: index + 1,
  faq_category_name,
  ref_faq_category_language_id: index + 1,
}));

export const faqs = categories
  .flatMap(([faq_category_name_in_vernacular, ...questions], index) =>
    questions.map(([question, answer_part_1, answer_part_2 = '', youtube_video_id = '']) => ({
      question,
      answer_part_1,
      answer_part_2,
      youtube_video_id,
      answered_on: ANSWERED_ON,
      faq_category_name_in_vernacular,
      ref_faq_category_language_id: index + 1,
    })),
  )
  .map((faq, index) => ({ faq_answer_id: index + 1, ...faq }));
