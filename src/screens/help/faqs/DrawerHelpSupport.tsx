/*
 * Offers a phone call or a WhatsApp chat in a bottom drawer, closing the drawer before either one
 * opens.
 */
import Phone from 'lucide-react-native/icons/phone';

import { contacts } from '@/api/config';
import { WhatsAppIcon } from '@/components/art/WhatsAppIcon';
import { DrawerOptions, type DrawerOption } from '@/components/bill/DrawerOptions';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { openSupportChat } from '@/core/whatsApp';
import { navigateToDeepLink } from '@/navigation/navigation';

/** The ways to a person. */
export function DrawerHelpSupport(drawer: DrawerProps) {
  // Wraps an action so that the drawer is told to close first. It returns a function and runs
  // nothing itself, which lets the options below be built during render.
  const after = (open: () => void) => () => {
    drawer.onCloseModal?.();
    open();
  };
  const options: DrawerOption[] = [
    {
      title: 'Contact via Mobile',
      icon: Phone,
      onPress: after(() => navigateToDeepLink(`tel:${contacts.supportPhone}`)),
    },
    { title: 'Contact via WhatsApp', icon: WhatsAppIcon as typeof Phone, onPress: after(() => openSupportChat()) },
  ];
  // The title and options come after the spread, so they win over props of the same name.
  return <DrawerOptions {...drawer} modalTitle="Contact Us" options={options} />;
}
