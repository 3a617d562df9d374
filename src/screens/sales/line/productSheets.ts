import type { ComponentType } from 'react';

import type { Product } from '@/api/stock';

type Sheet<Props> = ComponentType<{ visible: boolean; stockDetail: Product } & Props>;

/**
 * The stock's sheets about a product, over the editor of a sale's line. The stock hands them in, since they in turn open
 * this editor. What one of them would answer is not offered without it.
 */
export const productSheets: {
  /** Everything, opened at what can be sold instead. */
  Full?: Sheet<{
    selectedTab: { tab_id: number; tab_name: string };
    onSubstituteSelected: (substitute: Product & { batch_id?: number | string }) => void;
    onClose: () => void;
  }>;
} = {};
