import { AtomLoader } from '@/components/AtomLoader';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';

type Props = {
  title: string;
  value?: string | null;
  isVerified?: boolean | null;
  isLookedUp: boolean;
  isAutoFocus?: boolean;
  isDisabled?: boolean;
  onChangeText: (gstin: string) => void;
};

/** A firm's GSTIN, with the mark that a register knows it. Goes with `useGstinLookUp`. */
export const GstinField = ({ title, value, isVerified, isLookedUp, onChangeText, ...field }: Props) => (
  <AtomTextGroupInput
    {...field}
    // A pasted number often brings blanks along.
    onChangeText={(gstin) => onChangeText(gstin.replace(/\s/g, ''))}
    componentTitle={title}
    inpPlaceholder="Search GSTIN Here"
    inpKeyboardType="default"
    isCapitalizedInput
    isRequired
    inpValue={value}
    rightIcon={isLookedUp ? <AtomLoader notFullScreen /> : isVerified && value ? <TagMedicineVerified isVerified /> : undefined}
  />
);
