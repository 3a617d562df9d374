import type { ComponentProps } from 'react';

import type { AtomText } from '@/components/AtomText';

export type FontProperty = NonNullable<ComponentProps<typeof AtomText>['fontProperty']>;
