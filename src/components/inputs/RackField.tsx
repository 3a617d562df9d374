import { ovStrings } from '@/core/strings';

import { AtomTextGroupInput } from '../AtomTextGroupInput';

import type { FieldEvents, FieldLook } from './fieldProps';
import { ReadOnly } from './readOnly';

const RACK_LENGTH = 10;

/** Where a product lies. Whoever finds it elsewhere may set that right, also if he may change nothing else about it. */
export const RackField = (props: Pick<FieldLook, 'inpValue'> & FieldEvents) => (
  <ReadOnly.Provider value={false}>
    <AtomTextGroupInput
      componentTitle={ovStrings.stock.stock_location}
      inpPlaceholder={ovStrings.stock.enter_location}
      inpKeyboardType="default"
      isCapitalizedInput
      maxCharacterCount={RACK_LENGTH}
      {...props}
    />
  </ReadOnly.Provider>
);
