/*
 * Shows one row at the top of the home screen: an app update if one is waiting, otherwise the
 * unfinished steps of the account setup, otherwise nothing. Both questions are asked on mounting
 * and again whenever the business details in the store are replaced. KeptPlace gets a status code
 * only when the update question has been answered too, so the setup reply alone does not settle
 * the place. Pressing the update row starts the installation, and the other row opens the setup
 * screen.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Download from 'lucide-react-native/icons/download';
import ListChecks from 'lucide-react-native/icons/list-checks';

import { getAccountSetup } from '@/api/setUp';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { HomeScreens } from '@/navigation/routes';
import { installUpdate, isUpdateWaiting, onDownloaded } from '@/platform/appUpdate';
import { useAppSelector } from '@/store';

import { inTurn } from '../inTurn';
import { KeptPlace } from '../KeptPlace';

/**
 * Serves both as the first height of the kept place and as the minimum height of a row, so that
 * the two agree.
 */
const HEIGHT = 70;

let isListening = false;

/** A newer version in the store comes first; then what is left of setting the account up. */
export function HomeAppUpdateBanner() {
  // A new object after each reading of the business's details, and only then.
  const details = useAppSelector((state) => state.businessProfile.business_profile);
  // Undefined until the first answer, which is different from false: KeptPlace is given no status
  // code as long as it is undefined.
  const [hasUpdate, setHasUpdate] = useState<boolean>();
  // Zero is drawn as no text, so the number appears once a count above zero has been reported.
  const [bytes, setBytes] = useState(0);
  const [statusCode, setStatusCode] = useState<number>();
  const [steps, setSteps] = useState<{ done: number; total: number }>();
  const { ask } = useNewestReply();

  // A failed question counts as no update. Once true, the value stays true: had = true with a
  // later false gives true, while undefined with false gives false, which marks the question as
  // answered.
  const check = () =>
    isUpdateWaiting()
      .catch(() => false)
      .then((isWaiting) => setHasUpdate((had) => had || isWaiting));
  const refresh = useEffectEvent(() => {
    void check();
    void ask(inTurn(getAccountSetup), (reply) => {
      setStatusCode(reply?.statusCode);
      // On a failed or absent reply the steps of an earlier one stay on show, though the status
      // code is still passed on.
      if (reply?.statusCode !== 200) return;
      // Missing counts become 0 of 0, which are equal, so no setup row is drawn for them.
      setSteps({ done: reply.data.completed_step_count ?? 0, total: reply.data.total_step_count ?? 0 });
    });
  });
  useEffect(() => refresh(), [details]);

  async function update() {
    if (!isListening) onDownloaded(setBytes);
    isListening = true;
    // Because check() turns its own rejection into false, the message below stands for a failed
    // installation.
    try {
      await installUpdate();
      await check();
    } catch {
      showFailure('Update Incomplete, Visit PlayStore');
    }
  }

  // With 3 of 5 steps done the row reads 3/5. With 5 of 5, or before any steps are known, there is
  // no row.
  const isUnfinished = steps !== undefined && steps.done !== steps.total;
  return (
    <KeptPlace
      name="set_up"
      // The store's answer counts as well.
      statusCode={hasUpdate === undefined ? undefined : statusCode}
      firstHeight={HEIGHT}
      style={styles.place}
    >
      {hasUpdate ? (
        <AtomPressable onPress={() => void update()} style={styles.banner}>
          <Download size={24} color={themeColors.secondary} />
          <View style={styles.texts}>
            <AtomText text={ovStrings.new_app_version_available} fontProperty={ROW_FONT} />
            <AtomText text={ovStrings.click_to_update_app} theme="headline_5" />
          </View>
          <AtomText text={bytes || undefined} theme="headline_5" />
          <RowArrow color={themeColors.secondary} />
        </AtomPressable>
      ) : (
        isUnfinished && (
          <AtomPressable onPress={() => openRoute(HomeScreens.ScrAccountSetup)} style={styles.banner}>
            <ListChecks size={24} color={themeColors.secondary} />
            <AtomText text="Setup your Account" fontProperty={ROW_FONT} customStyles={styles.texts} />
            <AtomText text={`${steps.done}/${steps.total}`} fontProperty={ROW_FONT} />
            <RowArrow color={themeColors.secondary} />
          </AtomPressable>
        )
      )}
    </KeptPlace>
  );
}

/**
 * In both rows texts takes the free width, which pushes the count and the arrow to the right edge.
 */
const styles = StyleSheet.create({
  // The sections' own distance above them would leave a gap below the header.
  place: { marginTop: -12, backgroundColor: themeColors.blueAccentBgSec },
  banner: {
    minHeight: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
  },
  texts: { flex: 1 },
});
