import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { getReceiptSetting, updateReceiptSetting, type ReceiptSetting } from '@/api/settings';
import { HintBand } from '@/components/HintBand';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeShowHideDrawer } from '@/components/MoleculeShowHideDrawer';
import { LoadedForm } from '@/components/party/LoadedForm';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { countLabel, COUNTS, SettingAction, SettingChoice, SettingRow } from './SettingRow';
import { useInstantSaves } from './useInstantSaves';

const texts = ovStrings.more.thermalPrinterSettings;
const [ENABLED, DISABLED] = ['Enabled', 'Disabled'];

type Switch = {
  member: 'invoice_thermal_default_printer' | 'invoice_thermal_auto_cut_paper' | 'invoice_thermal_open_cash_drawer';
  title: string;
  description: string;
  heading: string;
};
const byDefault: Switch = {
  member: 'invoice_thermal_default_printer',
  title: texts.thermal_print_default_toggle,
  description: texts.thermal_print_default_toggle_description,
  heading: 'Thermal Print By Default',
};
const cutting: Switch = {
  member: 'invoice_thermal_auto_cut_paper',
  title: texts.auto_cutting_paper,
  description: texts.auto_cutting_paper_description,
  heading: 'Auto Cutting Paper',
};
const cashDrawer: Switch = {
  member: 'invoice_thermal_open_cash_drawer',
  title: texts.opening_cash_drawer,
  description: texts.opening_cash_drawer_description,
  heading: 'Opening Cash Drawer',
};

/** How receipts are printed. */
export const ScrThermalPrinterSettings = () => (
  <LoadedForm
    title={texts.pos_printer_settings}
    id={null}
    load={getReceiptSetting}
    recordOf={({ thermal_invoice: stored, thermal_paper_width_possible_values: widths = [] }) => stored && { stored, widths }}
  >
    {(record) => <PrinterSettings {...record} />}
  </LoadedForm>
);

function PrinterSettings({ stored, widths }: { stored: ReceiptSetting; widths: string[] }) {
  const { shown, choose } = useInstantSaves({
    stored,
    save: (_, whole) => updateReceiptSetting(whole),
    onSaved: (showSuccess) => showSuccess('Updated Successfully'),
  });
  const [open, setOpen] = useState<Switch>();
  const width = shown.invoice_thermal_paper_width_mm;

  const switchRow = (setting: Switch) => (
    <SettingRow title={setting.title} description={setting.description}>
      <SettingAction title={setting.title} value={shown[setting.member] ? ENABLED : DISABLED} onPress={() => setOpen(setting)} />
    </SettingRow>
  );
  const countRow = (
    member: 'invoice_thermal_receipt_copies' | 'invoice_thermal_extra_lines_at_print_end',
    title: string,
    description: string,
  ) => (
    <SettingRow title={title} description={description}>
      <SettingChoice
        title={title}
        options={COUNTS}
        label={countLabel(shown[member])}
        onSelect={({ label }) => choose({ [member]: Number(label) })}
      />
    </SettingRow>
  );

  return (
    <MoleculeScreen title={texts.pos_printer_settings}>
      <HintBand text={texts.note} />
      <ScrollView>
        {switchRow(byDefault)}
        <View style={styles.band} />
        <SettingRow title={texts.paper_width} description={texts.paper_width_description}>
          <SettingChoice
            title={texts.paper_width}
            options={widths.map((label) => ({ label }))}
            label={width ? `${width} mm` : widths[0]}
            onSelect={({ label }) => {
              const chosen = parseInt(label.split(' ')[0], 10);
              if (chosen) choose({ invoice_thermal_paper_width_mm: chosen });
            }}
          />
        </SettingRow>
        {countRow('invoice_thermal_receipt_copies', texts.pos_receipt_copies, texts.pos_receipt_copies_description)}
        {countRow('invoice_thermal_extra_lines_at_print_end', texts.extra_lines, texts.extra_lines_description)}
        <View style={styles.band} />
        {switchRow(cutting)}
        {switchRow(cashDrawer)}
      </ScrollView>
      <MoleculeShowHideDrawer
        heading={open?.heading}
        options={[
          { label: ENABLED, is_selected: open && shown[open.member] === true },
          { label: DISABLED, is_selected: open && shown[open.member] !== true },
        ]}
        visible={open !== undefined}
        onClose={() => setOpen(undefined)}
        onPress={({ label }) => {
          setOpen(undefined);
          if (open) choose({ [open.member]: label === ENABLED });
        }}
      />
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ band: { height: 8, backgroundColor: themeColors.gray2 } });
