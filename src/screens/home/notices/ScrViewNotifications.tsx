/*
 * Loads the notices each time the screen comes to the front and lists them as cards. A press on a
 * card reports the notice, follows it where there is somewhere to go, and loads the list again
 * once the report is through. What is shown depends first on whether a list was ever read, then on
 * failure, then on slowness.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { FlatList, StyleSheet } from 'react-native';
import Bell from 'lucide-react-native/icons/bell';

import { getNotices, reportNotice, type Notice } from '@/api/notices';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { ovStrings } from '@/core/strings';
import { navigateToDeepLink } from '@/navigation/navigation';

import { followNotice } from './followNotice';
import { NoticeCard } from './NoticeCard';

/** What the service tells this user. Which notices stay, and which are still new, the back end decides. */
export function ScrViewNotifications() {
  const isFocused = useScreenFocus();
  // Notices and the time of reading are set together, so all cards count their age from the same
  // moment. Undefined means that no list has been read yet.
  const [read, setRead] = useState<{ notices: Notice[]; at: number }>();
  // Matters only before the first list: after that a failed reload leaves the old notices in
  // place.
  const [hasFailed, setHasFailed] = useState(false);
  const { isSlow, ask } = useNewestReply();
  const showOwnFailure = useOwnFailure(true);

  // Also serves as the handler of the try-again button and as the step after each report.
  const load = () =>
    ask(getNotices(), ({ data, statusCode, message }) => {
      setHasFailed(statusCode !== 200);
      // Data that is not a list counts as no notices, so the empty text appears instead of an
      // error in FlatList.
      if (statusCode === 200) setRead({ notices: Array.isArray(data) ? (data as Notice[]) : [], at: Date.now() });
      else showOwnFailure(message);
    });
  // load is a new function at each render. Through the effect event the effect can call the newest
  // one and still run only when the focus changes.
  const refresh = useEffectEvent(load);
  useEffect(() => {
    if (isFocused) void refresh();
  }, [isFocused]);

  /** What the press leads to does not wait for it. */
  const report = (notice: Notice, isDismissed = false) => void reportNotice(notice.user_notification_id, isDismissed).then(load);

  return (
    <MoleculeScreen title={ovStrings.dashboard.notifications} helpSection={false}>
      {read ? (
        <FlatList
          data={read.notices}
          keyExtractor={({ user_notification_id }) => String(user_notification_id)}
          renderItem={({ item }) => (
            <NoticeCard
              notice={item}
              readAt={read.at}
              onPress={() => {
                // The report is sent off first, but the notice opens without waiting for the
                // answer.
                report(item);
                followNotice(item);
              }}
              onFollow={(address) => {
                // A button leads to its own address, not to the one behind the card.
                report(item);
                navigateToDeepLink(address);
              }}
              onDismiss={() => report(item, true)}
            />
          )}
          ListEmptyComponent={<MoleculeEmptyList text={ovStrings.dashboard.no_notifications} icon={Bell} />}
          contentContainerStyle={styles.list}
        />
      ) : hasFailed ? (
        <MoleculeTryAgain onTryAgain={load} />
      ) : (
        isSlow && <AtomSkeletonLoader type="list" length={6} />
      )}
    </MoleculeScreen>
  );
}

/**
 * Lets the content fill the height even when it is short, which gives the empty text the whole
 * area.
 */
const styles = StyleSheet.create({ list: { flexGrow: 1 } });
