/*
 * Holds the terms of service in the form that LegalDocumentView shows. The document is put
 * together once, when the module loads: joinParagraphs builds the preface, and numberedSections
 * makes a folded section from each inner list. It writes the section's and the clause's place
 * before every clause, so the texts below carry no numbers themselves. The view counts its rows
 * from the same order, which keeps the number of a row and those of its clauses in step.
 */
import { joinParagraphs, numberedSections, officeAddress, type LegalDocument } from './legalDocument';

/**
 * The first string of a list is the header, which gets no clause number, so the second string is
 * clause 1. In the fourth list, "After every start…" becomes 4.1 and "What is done after an
 * unlock…" becomes 4.2. A section put in before it would turn these into 5.1 and 5.2, so inserting
 * or moving one renumbers what follows. A section with one clause is numbered too, such as 20.1.
 * Headers must differ, as the view uses them as keys. The test expects 30 sections and at least
 * two clauses in the fourth.
 */
export const termsAndCoditions: LegalDocument = {
  prefaceHeader: 'Terms of Service of Orvanta',
  prefaceBody: joinParagraphs(
    'Orvanta is an application in which pharmacies, medical retailers and distributors in India run their day’s trade: products and stock, sales, purchases, payments, expenses and reports. These terms say what you can expect from it and what it expects from you.',
    `“We” are the company that runs Orvanta. Our office is at ${officeAddress}.`,
    '“You” are the person who signs in and the business for which that person acts. The “owner” is the user who registered the business, or who holds that role in it. “Your records” are everything that you and the other users of your business enter, photograph or upload.',
    'What happens to personal details is described in the Privacy policy, which belongs to these terms. Where the application shows conditions of its own for a service, such as the referral programme, they apply to that service beside these terms.',
  ),
  data: numberedSections([
    [
      'This agreement',
      'The agreement between you and us begins when you sign in for the first time. If you do not agree to these terms, do not sign in.',
      'Whoever registers a business confirms that they may bind it to these terms.',
    ],
    [
      'Who may use Orvanta',
      'Orvanta is made for businesses that trade in medicines and other products of a pharmacy in India. It is not meant for patients or other consumers.',
      'You must be at least 18 years old. Your business must hold the licences that its trade needs, and they must be in force.',
    ],
    [
      'Signing in',
      'You sign in with your mobile number and a one-time password that is sent to it. Use a number that is yours and that you keep.',
      'Give a one-time password to nobody. Our staff never ask for one.',
      'If you lose the number or the phone, tell the owner of your business, who can remove your access, and change the number with our support.',
    ],
    [
      'MPIN and fingerprint',
      'After every start you unlock the application with a 4-digit MPIN or, if you allow it, with your fingerprint. Choose an MPIN that others cannot guess.',
      'What is done after an unlock counts as done by you. Lock your phone when you put it down, and set a new MPIN when somebody may have seen the old one.',
      'An MPIN that you forgot cannot be read out again. You set a new one after signing in with a one-time password.',
    ],
    [
      'Registering a business',
      'The name, type, address and contact details of a business must be true and kept up to date, and so must its GSTIN, PAN and licence numbers. They are printed on your invoices.',
      'We may ask for proof of these details, and may refuse or block a business when they are false.',
      'One person can register several businesses and branches. Their records are kept apart.',
    ],
    [
      'Users and permissions',
      'The owner adds the other users, gives each a role and decides what each may see and do. The owner answers for what they do in the application.',
      'When somebody leaves the business, the owner removes that user.',
    ],
    [
      'Devices',
      'The number of devices on which a business is signed in at the same time can be limited. When the limit is reached, another device has to be logged out first.',
      'Look through the list of users and devices now and then, and log out every device that you do not know.',
    ],
    [
      'Charges',
      'The application itself takes no payment for its use. If you have agreed a paid service with us, its price and term are those of that agreement.',
      'Your network operator, your bank and your payment provider may charge for what they do.',
    ],
    [
      'Your records',
      'Your records belong to you. You allow us to store them, work with them and show them to the users of your business, as far as the application’s functions need it.',
      'You answer for what your records say and for having the right to enter it. The law obliges you to keep certain records, such as invoices and drug registers, for years: save your own copies of them.',
    ],
    [
      'The product catalogue',
      'The catalogue fills in names, makers, compositions, HSN codes, GST rates and prices to save you typing. These entries can be incomplete or out of date: what stands on the pack, and in the law, goes before them.',
      'Upload only product pictures that you took yourself or may use.',
    ],
    [
      'Medicines and prescriptions',
      'Whether a medicine may be sold, to whom and on which prescription is decided by the law and by your registered pharmacist, never by the application. That it lets you bill a product does not mean that you may sell it.',
      'Products shown as substitutes have a similar composition. The list is no medical advice and no permission to replace what a doctor prescribed.',
      'Keep the registers for scheduled drugs as the law asks. The doctor, patient and prescription of a sale help you with that, but do not replace a register that must have its own form.',
    ],
    [
      'Stock, batches and expiry',
      'The stock shown is worked out from the purchases, sales and returns that you entered. Compare it with your shelves regularly.',
      'Warnings about expiring or missing products depend on the dates and quantities that you entered. Check the date on the pack before every sale.',
    ],
    [
      'Sale bills',
      'Invoices and delivery challans are issued by your business, not by us. Check the customer, products, rates, discounts and taxes before you save a bill.',
      'Do not sell above the maximum retail price.',
      'The amount to pay is rounded to whole rupees, and the bill shows the difference.',
    ],
    [
      'GST and e-invoices',
      'Taxes are worked out from the GST rates of the products and from the registration that you chose for your business. You answer for both, and for your returns.',
      'If a sale needs an e-invoice, Orvanta registers it at your request with the government’s e-invoicing system and shows the number that this system gives. Whether and until when you must register an invoice, change it or cancel it is for you to know.',
    ],
    [
      'Bills read from pictures',
      'You can photograph a distributor’s bill or upload it as a file. It is then read automatically, and what was read is proposed to you as a purchase.',
      'Such a reading can contain mistakes. Compare products, batches, expiry dates, quantities and rates with the bill before you save the purchase.',
    ],
    [
      'Customers, patients and doctors',
      'You decide which details of other people you enter, and you answer to them for it. Enter only what your trade needs, tell people about it where the law asks for that, and obtain their consent where it is required.',
      'Prescriptions and the names of medicines say much about a person’s health. Show them to nobody who does not need them for their work.',
    ],
    [
      'Recording payments',
      'Payments, cheques and account balances in Orvanta are notes of what happened elsewhere. The application moves no money between your accounts and holds none for you.',
      'If a balance differs from your bank’s statement, the statement is right.',
    ],
    [
      'Card terminal and UPI',
      'Card and UPI payments are carried out by your payment provider under your agreement with it. Orvanta passes the amount on and shows the status that comes back.',
      'Hand over the goods only when the payment is shown as successful. Refunds and disputed payments are settled with the provider.',
      'Check the UPI address and the bank account that are printed on your invoices. Money paid to a wrong one cannot be called back by us.',
    ],
    [
      'Messages and reminders',
      'At your request we send invoices and reminders to your customers by SMS or e-mail, in your name. WhatsApp messages are prepared on your phone, and you send them yourself.',
      'Write only to people who can expect it, and stop when they ask you to.',
      'Reminders of a medicine’s next refill are worked out from earlier sales. They are no medical advice.',
    ],
    [
      'Reports and calculations',
      'Profits, margins, dues and reports are worked out from your records and are only as good as these. They help you to run the business and do not replace an accountant or a tax adviser.',
    ],
    [
      'Printing, saving and sharing',
      'Files that you save lie in your phone’s download folder, where other applications and users of the phone may be able to open them. What you print or share has left the application, and we cannot take it back.',
    ],
    [
      'Referral programme',
      'You can invite other businesses with your referral code. The reward, and what has to happen before it is credited, are shown on the referral page.',
      'To pay out a reward we need a bank account and the PAN of its holder. Taxes on rewards are yours to pay.',
      'Rewards for businesses that do not exist, or that you registered only for the reward, are cancelled.',
    ],
    [
      'Help and support',
      'You reach us through “Need help?” at the top of many pages and, once signed in, through a support ticket. Leave out of pictures and descriptions whatever is not needed to understand the problem.',
    ],
    [
      'Connection and drafts',
      'Your records are kept by our services, not on your phone, so the application needs a connection. Something is saved only when the application says so.',
      'A new sale or purchase is also kept as a draft while you enter it. A draft is no bill: it changes neither stock nor balances.',
      'We work to keep the services running but cannot promise that they always will. Be ready to write a bill by hand.',
    ],
    [
      'Updates',
      'The application changes over time. We may add, change or end functions.',
      'Sometimes an older version can no longer be used safely. The application then asks you to update before you go on.',
    ],
    [
      'Proper use',
      'Do not use Orvanta for anything unlawful, such as false invoices or the sale of forged, expired or unlicensed medicines.',
      'Do not try to reach other businesses’ records, to get round permissions or limits, to disturb the services, or to copy the catalogue in bulk.',
    ],
    [
      'Rights in the application',
      'The application, its name, its design and the catalogue belong to us or to those who let us use them. You may use them for your business as long as this agreement lasts, and may not pass this right on.',
      'If you tell us an idea for the application, we may use it without owing you anything for it.',
    ],
    [
      'Liability',
      'We answer for damage that we cause on purpose or through gross negligence, and wherever the law does not let us exclude it.',
      'Otherwise we do not answer for lost profit, for decisions taken on the strength of a report, for wrong or missing entries in your records, or for failures of networks, banks, payment providers and government systems.',
      'If somebody makes a claim against us because of your trade or your records, you bear its cost, unless we caused it.',
    ],
    [
      'Ending the use',
      'You can stop at any time. Save what you need before you leave. “Reset Account Data” in the account settings deletes the data of your business’s account, and this cannot be undone.',
      'We may block a user or a business that breaks these terms or endangers others. We say why, unless the law forbids it, and you can object through our support.',
    ],
    [
      'Changes, law and disputes',
      'We may change these terms. The version in force is always the one shown here, and we announce important changes in the application. If you go on using Orvanta afterwards, the changed terms apply.',
      'If one of these terms is invalid, the others remain in force.',
      'The law of India applies. Please talk to our support first. What cannot be settled that way is decided by the courts at the place of our office.',
    ],
  ]),
};
