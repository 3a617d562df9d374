/*
 * Draws the star of a report, alone or as a button; the caller supplies the state and handles the
 * press.
 */
import Star from 'lucide-react-native/icons/star';

import { AtomPressable } from '@/components/AtomPressable';
import { themeColors } from '@/core/theme';

/** Gold when the report is starred. */
export const StarIcon = ({ isStarred, size = 20 }: { isStarred: boolean; size?: number }) => (
  <Star
    size={size}
    color={isStarred ? themeColors.golden1 : themeColors.gray4}
    fill={isStarred ? themeColors.golden1 : themeColors.light}
  />
);

/**
 * A name makes the spoken label distinct where several stars are listed; without one, or with an
 * empty one, it is just 'Favourite'.
 */
export const StarButton = ({ isStarred, name, onPress }: { isStarred: boolean; name?: string; onPress: () => void }) => (
  <AtomPressable
    aria-label={name ? `Favourite: ${name}` : 'Favourite'}
    aria-pressed={isStarred}
    onPress={onPress}
    style={{ width: 24, height: 24, alignItems: 'center', justifyContent: 'center' }}
  >
    <StarIcon isStarred={isStarred} />
  </AtomPressable>
);
