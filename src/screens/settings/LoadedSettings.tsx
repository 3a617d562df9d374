import type { ComponentProps } from 'react';

import { LoadedForm } from '@/components/party/LoadedForm';

type Props<Details extends object, Saved> = Omit<ComponentProps<typeof LoadedForm<null, Details, Saved>>, 'id'>;

/** A form of the settings, once they are there. Most of these forms have no way to the help, so none may flash up before. */
export const LoadedSettings = <Details extends object, Saved>(props: Props<Details, Saved>) => (
  <LoadedForm id={null} helpSection={false} {...props} />
);
