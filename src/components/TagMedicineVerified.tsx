import BadgeCheck from 'lucide-react-native/icons/badge-check';

import { themeColors } from '@/core/theme';

/** Marks what the catalogue has checked: a product, a company, a distributor. */
export const TagMedicineVerified = ({ isVerified }: { isVerified?: boolean | null }) =>
  isVerified ? (
    <BadgeCheck size={20} color={themeColors.green} role="img" aria-label="Verified" style={{ flexShrink: 0 }} />
  ) : null;
