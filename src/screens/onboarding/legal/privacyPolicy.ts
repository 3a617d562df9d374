/*
 * Holds the text of the privacy policy in the form that LegalDocumentView shows. The document is
 * put together once, when the module loads: joinParagraphs sets blank lines between the paragraphs
 * of the preface, and plainSections turns each inner list into a folded section. The first string
 * of a list becomes the header and the rest its content. The paragraphs get no numbers, unlike the
 * clauses of the terms; only the header's row is numbered by the view. The office's address and
 * e-mail come from legalDocument, so they are not repeated here as plain text.
 */
import { joinParagraphs, officeAddress, officeEmail, plainSections, type LegalDocument } from './legalDocument';

/**
 * The order of the lists is the order on the screen, and a header has to be unique because the
 * view uses it as a key. Single line breaks, as in the list of what the phone is asked for, stay
 * within one paragraph. Apostrophes are typographic, since a straight one would end the quoted
 * string. The section "What your phone keeps" describes what readLocalCache sends and leaves out,
 * so a change there has to be reflected here. The test of the legal screens expects 14 sections.
 */
export const privacyPolicy: LegalDocument = {
  prefaceHeader: 'Privacy policy of Orvanta',
  prefaceBody: joinParagraphs(
    'This policy says which personal details Orvanta handles, what for, who gets to see them, and what you can do about it.',
    'Two kinds have to be told apart. For the details of the people who use the application, we, the company that runs Orvanta, are responsible. The details of customers, patients, doctors and suppliers are entered by a business: it decides about them, and we handle them on its behalf. If a pharmacy keeps your details in Orvanta, please turn to that pharmacy first.',
  ),
  data: plainSections([
    [
      'What you tell us about yourself',
      'To sign in you give your mobile number. To register a business you also give your name, your e-mail address, the name, type and pin code of the business and, if you have one, a referral code. You can add a picture of yourself.',
      'Later you can add the business’s address, GSTIN, PAN, licence numbers, bank account, UPI address, logo and signature. They are used on your invoices and where the law asks for them.',
    ],
    [
      'The records of a business',
      'Products, stock, bills, payments, accounts, expenses and settings are kept by our services, so that all users of the business see the same state. So are the drafts of new sales and purchases, and the pictures and files of bills that you have read automatically.',
    ],
    [
      'Customers, patients and doctors',
      'A business can enter names, mobile numbers, e-mail and postal addresses, gender and age, tax numbers and bank details of the people it deals with. In a pharmacy, bills also show which medicines somebody bought, for which patient and on whose prescription, and pictures of prescriptions can be added.',
      'We use these details only to provide the application’s functions to that business, such as its invoices, statements and refill reminders.',
    ],
    [
      'Details about your device and its use',
      'Each installation gets a random identifier. We record it with the type and name of the device, the version of the application, the address for push messages, the times of sign-in and, if you installed Orvanta from an app store, the link that led you there.',
      'The application reports which pages are opened and which main actions are taken, together with your user and device identifiers, and whether notifications were opened. If it fails, it can send a report of the failure.',
    ],
    [
      'What your phone is asked for',
      'The phone asks you before the application may use one of these for the first time. You can refuse, and everything else goes on working.',
      'Camera: to photograph bills, prescriptions and products, and to scan codes.\nPhotos and files: to choose pictures and to save documents.\nContacts: to fill in a customer’s name and number from the entry that you pick, and to keep a contact with our support numbers up to date. Your phone book is not sent to us.\nNotifications: to tell you about payments, updates and offers.\nBluetooth: to reach a receipt printer.',
      'Your fingerprint is checked by the phone itself. The application learns only whether it matched. It does not ask for your location and does not record sound.',
    ],
    [
      'What the details are used for',
      'We use them to let you in and keep others out, to provide the functions that you use, to help you when you ask, to find faults and improve the application, and to meet duties that the law lays on us.',
      'If you agree when you sign in, we also send you stock alerts, news about the application and offers by WhatsApp. You can end this at any time by telling our support.',
    ],
    [
      'Who sees them in your business',
      'The owner sees all users with their mobile numbers, roles and devices, and decides what each user may see and do. Bills can show which user made them.',
    ],
    [
      'Who else receives them',
      'Others receive details only for a step that needs them: carriers of SMS, e-mail and push messages, payment providers for card and UPI payments, the government’s systems for checking a GSTIN and registering an e-invoice, and the services that count usage and collect failure reports for us.',
      'If you registered with a referral code, the business that invited you sees the name of your business, your name and mobile number, and whether its reward was credited.',
      'We do not sell details. We hand them to authorities only when the law obliges us to.',
    ],
    [
      'What your phone keeps',
      'The phone keeps what it needs to start quickly: your sign-in, the chosen business with its profile and settings, the bill that you are entering, recent searches and a few lists. Sign-in keys are kept in the phone’s protected storage, and so is a check value of your MPIN, not the MPIN itself.',
      'When you ask for a one-time password, the application also sends us what the phone keeps, so that we can help when signing in fails. The sign-in keys and the check value of the MPIN are left out.',
      'When you log out, your sign-in, the MPIN and the data of the business are removed. What belongs to the installation remains: its identifier, the address for push messages, the link that led you to the application and your language. Documents that you saved stay in the download folder until you delete them.',
    ],
    [
      'How they are protected',
      'Details travel between the application and our services over encrypted connections. Every start asks for your MPIN or fingerprint, and devices can be logged out from elsewhere.',
      'No protection is perfect. If details get into wrong hands, we inform those concerned and the authorities as the law requires.',
    ],
    [
      'How long they are kept',
      'Records are kept as long as the business uses Orvanta, since bills, balances and reports build on one another. Drafts are deleted when the bill is saved.',
      '“Reset Account Data” in the account settings deletes the data of a business’s account. What the law obliges us to keep is deleted when its term has ended.',
    ],
    [
      'Your rights',
      'You can see and correct most details in the application itself. You can also ask us which details we hold about you, have wrong ones corrected, have those deleted that are no longer needed, withdraw a consent, and name somebody who may use these rights for you if you die or can no longer act.',
      'Withdrawing a consent does not change what was done before. Some functions cannot work without certain details; we tell you when that is so.',
    ],
    [
      'Children',
      'Only adults may use the application. A pharmacy may enter a child as a patient; it needs the consent of a parent or guardian where the law asks for it.',
    ],
    [
      'Questions, complaints and changes',
      `Use “Need help?” at the top of this page, or write to ${officeEmail} or to our office at ${officeAddress}. If our answer does not satisfy you, you can complain to the Data Protection Board of India.`,
      'When the application or the law changes, this policy may change too. The version in force is always the one shown here, and we announce important changes in the application.',
    ],
  ]),
};
