/*
 * Shows a link that opens a help video in a drawer over the current screen. The link keeps only
 * whether the drawer is open; which video plays is looked up in the store.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import CirclePlay from 'lucide-react-native/icons/circle-play';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { DrawerVideo } from '@/components/DrawerVideo';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { useAppSelector } from '@/store';

/** Opens the video that shows how an import works. */
export function HelpVideoLink({ page, header }: { page: 'bill_scan_pdf' | 'import_csv'; header: string }) {
  const [isOpen, setIsOpen] = useState(false);
  // `page` is the key into the store's video ids. The selector follows the store, so an id that
  // arrives after the first drawing reaches the drawer without further work.
  const videoId = useAppSelector((state) => state.home.yt_video_ids[page]);
  return (
    <>
      <AtomPressable onPress={() => setIsOpen(true)} style={styles.link}>
        <CirclePlay size={20} color={themeColors.secondary} />
        <AtomText text={ovStrings.parties.watch_video} fontProperty={ROW_FONT} customStyles={styles.text} />
      </AtomPressable>
      <DrawerVideo isModalVisible={isOpen} onCloseModal={() => setIsOpen(false)} header={header} youtube_video_id={videoId} />
    </>
  );
}

const styles = StyleSheet.create({
  link: { minHeight: 44, flexDirection: 'row', alignItems: 'center', alignSelf: 'center', gap: 8 },
  text: { color: themeColors.secondary, flexShrink: 1 },
});
