/*
 * Lists the files chosen for a new ticket, each with a button to remove it, and opens a drawer to
 * add more. The files belong to the caller; the only state here is whether the drawer shows.
 * Adding and removing both hand `onChange` a function from the old list to the new one, so two
 * changes in quick succession build on each other instead of on the list last drawn.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import CloudUpload from 'lucide-react-native/icons/cloud-upload';
import X from 'lucide-react-native/icons/x';

import type { TicketAttachment } from '@/api/tickets';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { LABEL_FONT } from '@/components/inputs/FieldLabel';
import { MoleculeImageDrawer } from '@/components/MoleculeImageDrawer';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { toAttachments, withoutFile } from './attachments';

type Props = {
  files: TicketAttachment[];
  /** By what they were: a slow phone may still read one file while another is removed. */
  onChange: (change: (files: TicketAttachment[]) => TicketAttachment[]) => void;
};

/** The files that go along with a new ticket. */
export function AttachmentRows({ files, onChange }: Props) {
  const [isPicking, setIsPicking] = useState(false);
  return (
    <>
      <AtomText text={ovStrings.more.tickets.ticket_attachments} isRequired fontProperty={LABEL_FONT} />
      {files.map((file, index) => {
        // A file with a missing or empty name is called by its position, counted from zero: an
        // unnamed file in the third row reads `Camera-Image-2`. The name is made for display only
        // and isn't written into the file, so it changes when an earlier row is removed.
        const name = file.file_name || `Camera-Image-${index}`;
        return (
          // Not by its content: that is megabytes long.
          <View key={`${index} ${name}`} style={styles.row}>
            <AtomText text={name} theme="headline_4" ellipsis customStyles={styles.name} />
            <AtomPressable aria-label={`Remove ${name}`} onPress={() => onChange((old) => withoutFile(old, file))}>
              <X size={20} color={themeColors.gray4} />
            </AtomPressable>
          </View>
        );
      })}
      <AtomPressable aria-label="Add Attachment" onPress={() => setIsPicking(true)} style={styles.upload}>
        <CloudUpload size={48} strokeWidth={1.5} color={themeColors.secondary} />
      </AtomPressable>
      <MoleculeImageDrawer
        isFileTypeAll
        isModalVisible={isPicking}
        onCloseModal={() => setIsPicking(false)}
        onImagePicked={(picked) => onChange((old) => [...old, ...toAttachments(picked)])}
      />
    </>
  );
}

/**
 * `name` takes the free width, which keeps the remove buttons in one column at the right edge.
 */
const styles = StyleSheet.create({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { flex: 1 },
  upload: {
    height: 112,
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: 8,
    marginBottom: 24,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: themeColors.secondary,
    borderRadius: 8,
    backgroundColor: themeColors.blueAccentBgSec,
  },
});
