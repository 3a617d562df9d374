import type { Doctor } from '@/api/doctors';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { changeSale } from '@/core/sales/changeSale';
import { forgetScreens, navigateToStackThenPage, openRoute, rootNavigate, type ParamsOf } from '@/navigation/navigation';
import { MoreScreens, RootStack, SalesScreens } from '@/navigation/routes';
import type { RouteName, TabName } from '@/navigation/stackRoutes';
import type { Identifier } from '@/store/types';

/** A district as far as doctors are concerned. */
export type District = { district_id?: Identifier; district_name?: string };

/** What the search and the form hand each other. */
export type DoctorInfo = District & { doctor_name: string; mobile_no?: string };

const { ScrAddDoctor, ScrSearchDoctor, ScrAddSales } = SalesScreens;

/** Search and form can lie in another tab than their asker, where nobody would come to close them. */
const forgetDoctorScreens = () => {
  forgetScreens(RootStack.SalesStack, [ScrAddDoctor, ScrSearchDoctor]);
  forgetScreens(RootStack.MoreStack, [ScrSearchDoctor]);
};

/** Leaves the search without a doctor. */
export function returnToAsker(asker: RouteName) {
  openRoute(asker);
  forgetDoctorScreens();
}

/** Hands the doctor to whoever asked for one, which is the open bill unless it is somebody else. */
export function handOverDoctor(asker: RouteName | undefined, doctor: Doctor) {
  if (asker === MoreScreens.ScrBusinessReportFilter || asker === MoreScreens.ScrSaleSettings) {
    rootNavigate(asker, { selectedDoctor: doctor, fromScreen: ScrSearchDoctor });
  } else {
    changeSale({ doctor_detail: doctor });
    void trackMarketingEvent(MarketingEvent.Sale_SearchDoctor_Selected);
    openRoute(ScrAddSales);
  }
  forgetDoctorScreens();
}

/** The form has a place in one tab only, the search that opened it may lie in another one. */
export function returnToSearch(tab: TabName, params: ParamsOf<'ScrSearchDoctor'>) {
  navigateToStackThenPage(tab, ScrSearchDoctor, false, params);
  forgetScreens(RootStack.SalesStack, [ScrAddDoctor]);
}
