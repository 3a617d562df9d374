import type { Area } from '../endpoint.ts';
import { accountEntries } from './accountEntries.ts';
import { accountSettings } from './accountSettings.ts';
import { batches } from './batches.ts';
import { business } from './business.ts';
import { businessProfile } from './businessProfile.ts';
import { cashAndBank } from './cashAndBank.ts';
import { cheques } from './cheques.ts';
import { collections } from './collections.ts';
import { content } from './content.ts';
import { customCharges } from './customCharges.ts';
import { customers } from './customers.ts';
import { customerTransactions } from './customerTransactions.ts';
import { dashboard } from './dashboard.ts';
import { distributorLists } from './distributorLists.ts';
import { distributors } from './distributors.ts';
import { distributorTransactions } from './distributorTransactions.ts';
import { doctors } from './doctors.ts';
import { events } from './events.ts';
import { expenses } from './expenses.ts';
import { geography } from './geography.ts';
import { help } from './help.ts';
import { homeStocks } from './homeStocks.ts';
import { invoiceSettings } from './invoiceSettings.ts';
import { medicines } from './medicines.ts';
import { notices } from './notices.ts';
import { notes } from './notes.ts';
import { orderbook } from './orderbook.ts';
import { patients } from './patients.ts';
import { payments } from './payments.ts';
import { posters } from './posters.ts';
import { prescriptions } from './prescriptions.ts';
import { purchaseImport } from './purchaseImport.ts';
import { purchases } from './purchases.ts';
import { reports } from './reports.ts';
import { referral } from './referral.ts';
import { saleInvoices } from './saleInvoices.ts';
import { saleLists } from './saleLists.ts';
import { saleProducts } from './saleProducts.ts';
import { sales } from './sales.ts';
import { saleSettings } from './saleSettings.ts';
import { salesRoutes } from './salesRoutes.ts';
import { search } from './search.ts';
import { setUp } from './setUp.ts';
import { signIn } from './signIn.ts';
import { stockCategories } from './stockCategories.ts';
import { stockDetails } from './stockDetails.ts';
import { stocks } from './stocks.ts';
import { tickets } from './tickets.ts';
import { userProfile } from './userProfile.ts';
import { users } from './users.ts';

/** All that the practice back end answers. */
export const endpoints: Area = {
  ...accountEntries,
  ...accountSettings,
  ...batches,
  ...business,
  ...businessProfile,
  ...cashAndBank,
  ...cheques,
  ...collections,
  ...content,
  ...customCharges,
  ...customers,
  ...customerTransactions,
  ...dashboard,
  ...distributorLists,
  ...distributors,
  ...distributorTransactions,
  ...doctors,
  ...events,
  ...expenses,
  ...geography,
  ...help,
  ...homeStocks,
  ...invoiceSettings,
  ...medicines,
  ...notices,
  ...notes,
  ...orderbook,
  ...patients,
  ...payments,
  ...posters,
  ...prescriptions,
  ...purchaseImport,
  ...purchases,
  ...reports,
  ...referral,
  ...saleInvoices,
  ...saleLists,
  ...saleProducts,
  ...sales,
  ...saleSettings,
  ...salesRoutes,
  ...search,
  ...setUp,
  ...signIn,
  ...stockCategories,
  ...stockDetails,
  ...stocks,
  ...tickets,
  ...userProfile,
  ...users,
};
