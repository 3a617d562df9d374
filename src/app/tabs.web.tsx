import { useEffect, useState, type ComponentProps } from 'react';

import { AtomLoader } from '@/components/AtomLoader';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';

import type * as Tabs from './AppStackScreen';

let read: typeof Tabs | undefined;
const load = async () => (read = await import('./AppStackScreen'));

/** The tabs with their screens are most of the program. A browser reads them after the first screen, which stands the sooner. */
export const readTabs = () => void load().catch(() => {});

export function AppStackScreen() {
  const [tabs, setTabs] = useState(read);
  const [isLost, setIsLost] = useState(false);
  const wait = () => void load().then(setTabs, () => setIsLost(true));
  useEffect(() => {
    if (!read) wait();
  }, []);
  if (tabs) return <tabs.AppStackScreen />;
  if (!isLost) return <AtomLoader />;
  const tryAgain = () => {
    setIsLost(false);
    wait();
  };
  return <MoleculeTryAgain message="No Internet Connection" onTryAgain={tryAgain} />;
}

/** Only the tabs ask for it. */
export const PaymentRequest = (props: ComponentProps<typeof Tabs.PaymentRequest>) => read && <read.PaymentRequest {...props} />;
