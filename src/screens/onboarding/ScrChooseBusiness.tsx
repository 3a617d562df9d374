/*
 * Loads the businesses of the signed-in user, lets one be chosen and opens it. Each time the
 * screen gains focus the list is fetched again; a choice then asks for access, stores the business
 * and goes to the home screen. A single business can open without a press. `hasFailed` is shared
 * by both requests and decides between skeleton and retry button, and whether the user may go
 * back.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import Plus from 'lucide-react-native/icons/plus';

import { getBusinessUserAccess, getUserBusinesses, type BusinessEntry } from '@/api/session';
import { AtomButton } from '@/components/AtomButton';
import { AtomLoader } from '@/components/AtomLoader';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useBusy } from '@/core/hooks/useBusy';
import { useParams } from '@/core/hooks/useParams';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { hideMessage, showFailure } from '@/core/messages';
import { openBusiness } from '@/core/session';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { HomeScreens, LandingScreens } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';
import { isStoredBusinessOpen } from '@/store/resetBusinessData';

import { CardChooseBusiness } from './CardChooseBusiness';

/** The businesses of the signed-in user. The one that is chosen opens. */
export function ScrChooseBusiness() {
  // A link can bring the next user.
  return <Businesses key={useAppSelector(({ passport }) => passport.auth_token)} />;
}

/**
 * All state here belongs to one token. When the token changes, the key above mounts a fresh copy,
 * so neither list nor choice of the former user remains.
 */
function Businesses() {
  const navigation = useNavigation();
  const params = useParams<'ScrChooseBusiness'>();
  const isFocused = useScreenFocus();
  // `undefined` until the first successful reply. Later failures leave the loaded list in place.
  const [businesses, setBusinesses] = useState<BusinessEntry[]>();
  const [hasFailed, setHasFailed] = useState(false);
  const [attempt, setAttempt] = useState(1);
  // Highlights the chosen card and also records that a choice was made. It is not cleared after a
  // failure, which keeps a single business from opening by itself again.
  const [chosenId, setChosenId] = useState<number>();

  useEffect(() => void trackMarketingEvent(MarketingEvent.Login_ChooseBusiness_Landed), []);
  // Without a connection no business can be chosen, not even the open one, whose bill may wait for its user.
  const isBusinessOpen = useAppSelector(isStoredBusinessOpen);
  // All three must hold: a failed request, a business still open in the store, and an arrival from
  // the home screen. The back key and the back icon depend on this same value.
  const canReturn = hasFailed && isBusinessOpen && params.fromScreen === HomeScreens.ScrHome;
  useBackKey(() => !canReturn);

  const [isOpening, open] = useBusy(async (entry: BusinessEntry) => {
    // Read from the store at the moment of the request, not captured during rendering.
    const { auth_token } = store.getState().passport;
    const { data, statusCode, message } = await getBusinessUserAccess({ auth_token, business_id: entry.business_id });
    if (statusCode === 200) {
      // Covered meanwhile, by a link for instance, it must not change the business under the user's hands.
      if (!navigation.isFocused()) return;
      // The business has to be stored before the home screen opens, since that screen shows the
      // open business.
      openBusiness(data, { entry });
      void trackMarketingEvent(MarketingEvent.Login_Authentication_Successful);
      openRoute(HomeScreens.ScrHome);
    } else {
      // A loaded list stays visible, as the retry button appears only when the list is empty. What
      // changes then is whether going back is allowed.
      setHasFailed(true);
      // The device limit has a screen of its own.
      if (statusCode !== 401) showFailure(message);
      if (message) void trackMarketingEvent(MarketingEvent.Login_Authentication_Failed);
    }
  });

  const choose = (entry: BusinessEntry) => {
    setChosenId(entry.business_id);
    // An entry without an id, or with id 0, is highlighted but not opened.
    if (entry.business_id) open(entry);
  };

  // As an effect event it sees the latest `chosenId` and parameters without making the effect
  // below depend on them. Otherwise a mere choice would fetch the list again.
  const takeBusinesses = useEffectEvent((reply: Awaited<ReturnType<typeof getUserBusinesses>>) => {
    // Set on success too, so a good reply clears an earlier failure.
    setHasFailed(reply.statusCode !== 200);
    if (reply.statusCode !== 200) return showFailure(reply.message);
    // A missing list counts as empty and leads to the MPIN screen with a notice.
    const entries = reply.data.businesses ?? [];
    if (entries.length === 0) return openRoute(LandingScreens.ScrMpin, { notice: 'No Business Found' });
    setBusinesses(entries);
    // Only once: whoever comes back from the device limit would be sent there again and again.
    const opensByItself = entries.length === 1 && chosenId === undefined && params.fromScreen !== HomeScreens.ScrHome;
    // A sole entry goes through `choose` like a press, so it sets `chosenId` and the condition
    // above is false on the next fetch.
    if (opensByItself) choose(entries[0]);
  });
  // Runs on gaining focus and on each new attempt. The cleanup marks the request as left, so a
  // reply that arrives after the screen was covered, or after a newer attempt began, is ignored.
  useEffect(() => {
    if (!isFocused) return;
    let isLeft = false;
    void getUserBusinesses(store.getState().passport.auth_token).then((reply) => isLeft || takeBusinesses(reply));
    return () => {
      isLeft = true;
    };
  }, [isFocused, attempt]);

  // Clearing the failure brings the skeleton back, and raising the attempt, say from 1 to 2, is
  // what makes the effect run again.
  const tryAgain = () => {
    hideMessage();
    setHasFailed(false);
    setAttempt(attempt + 1);
  };

  return (
    <MoleculeScreen
      title={ovStrings.switch_business}
      noBackIcon={!canReturn}
      helpSection={false}
      contentStyle={styles.content}
      bottomButton={
        isOpening
          ? undefined
          : {
              title: 'Add New Firm or Branch',
              iconName: <Plus size={24} color={themeColors.light} />,
              // Offered only while nothing is being opened, so the user cannot start a new firm in
              // the middle of a switch.
              onPress: () => openRoute(LandingScreens.ScrBusinessType),
            }
      }
    >
      <View style={styles.band}>
        <AtomText text={ovStrings.select_business} theme="headline_4" />
      </View>
      {isOpening ? (
        <View style={styles.middle}>
          <AtomLoader notFullScreen size="large" />
        </View>
      ) : (
        <FlatList
          data={businesses}
          keyExtractor={(entry) => String(entry.business_id)}
          contentContainerStyle={styles.list}
          renderItem={({ item, index }) => (
            <CardChooseBusiness
              item={item}
              onSelect={() => choose(item)}
              isHighlighted={item.business_id === chosenId}
              last={index === businesses!.length - 1}
            />
          )}
          ListEmptyComponent={
            hasFailed ? (
              <View style={styles.retry}>
                <AtomButton title="Try Again" state="outline" onPress={tryAgain} />
              </View>
            ) : (
              <AtomSkeletonLoader />
            )
          }
        />
      )}
    </MoleculeScreen>
  );
}

/**
 * `flexGrow` on the list gives the retry button a full height to be centred in.
 */
const styles = StyleSheet.create({
  content: { backgroundColor: themeColors.grayBackground },
  band: { paddingHorizontal: 16, paddingVertical: 12, backgroundColor: themeColors.gray2 },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  retry: { flex: 1, justifyContent: 'center' },
  list: { flexGrow: 1, paddingHorizontal: 16, paddingTop: 12 },
});
