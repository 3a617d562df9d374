/*
 * Shows the page that invites other pharmacies: a picture, the referral key, the share buttons and
 * the questions. It all rests on one request for the referral details; until that answers there is
 * a skeleton, and after a failure a retry. Once the key is known, a short link for it is built and
 * saved in the background, without touching what is on the screen.
 */
import { useEffect } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import Gift from 'lucide-react-native/icons/gift';
import Wallet from 'lucide-react-native/icons/wallet';

import { applicationId, shortLinkDomain, webPrefix } from '@/api/config';
import { getReferralDetails, saveReferralLink } from '@/api/referral';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { referralSharePicture } from '@/core/deviceServices';
import { useLoaded } from '@/core/hooks/useLoaded';
import { showSuccess } from '@/core/messages';
import { buildFirebaseLink } from '@/core/shortLink';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';

import { ReferralCode } from './ReferralCode';
import { ReferralFaqs } from './ReferralFaqs';
import { ShareButtons } from './ShareButtons';

/** The back end knows the key by a short link too. Nobody waits for it. */
async function saveFirebaseLink(referralKey: string) {
  // The long link carries the key as its last part: the key ABC gives an address ending in
  // referral/ABC. The SHORT suffix asks for a brief ending in the short link.
  const link = await buildFirebaseLink({
    link: `${webPrefix}referral/${referralKey}`,
    domainUriPrefix: `${shortLinkDomain}/referral`,
    android: { packageName: applicationId, minimumVersion: '54' },
    suffix: 'SHORT',
  });
  // The back end gets just the ending: of a link that closes with /referral/Ab3x, "Ab3x" is saved.
  // The assertion holds because split gives at least one part for a string.
  await saveReferralLink(link.split('/').at(-1)!);
}

/** How to invite other pharmacies, and what with. */
export function ScrReferral() {
  const { data, failure, tryAgain } = useLoaded(getReferralDetails, null);
  const referralKey = data?.referral_key;
  // Depends on the key alone, so other renders do not save the link again. With no key nothing is
  // sent.
  useEffect(() => {
    // A failure is dropped on purpose: the key can be shown and shared without this link, and an
    // uncaught rejection would serve nobody.
    if (referralKey) void saveFirebaseLink(referralKey).catch(() => {});
  }, [referralKey]);

  // Data is tested before failure, so a page that has its details stays up even if a failure is
  // reported as well. The wallet button waits for the details too.
  return (
    <MoleculeScreen
      title="Refer Pharmacies"
      bottomButton={
        data && {
          title: 'Check Wallet Balance',
          iconName: <Wallet size={24} color={themeColors.light} />,
          onPress: () => openRoute(MoreScreens.ScrReferralWallet),
        }
      }
    >
      {data ? (
        <ScrollView contentContainerStyle={styles.page}>
          <AtomText role="heading" text="Refer & win" theme="headline_2" textAlign="center" />
          <Image source={referralSharePicture} resizeMode="contain" alt="" style={styles.picture} />
          <AtomText text="*Terms & Conditions Apply" theme="headline_5" textAlign="center" customStyles={styles.small} />
          <View style={styles.how}>
            <Gift size={20} color={themeColors.secondary} />
            <AtomText text="How to Refer & Earn?" fontProperty={ROW_FONT} />
          </View>
          <ReferralCode referralKey={referralKey} textWithoutKey="Code Not Found" onCopied={() => showSuccess('Copied')} />
          <AtomText text="START REFERRING NOW" fontProperty={ROW_FONT} textAlign="center" />
          <ShareButtons referralKey={referralKey} />
          <ReferralFaqs />
        </ScrollView>
      ) : failure === undefined ? (
        <AtomSkeletonLoader type="list" length={8} />
      ) : (
        <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
      )}
    </MoleculeScreen>
  );
}

/**
 * The picture's height is fixed; resizeMode "contain" fits the whole image into it at any screen
 * width.
 */
const styles = StyleSheet.create({
  page: { gap: 16, paddingVertical: 16 },
  picture: { width: '100%', height: 400 },
  small: { color: themeColors.gray4 },
  how: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16 },
});
