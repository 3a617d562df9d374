import { useEffect, useEffectEvent, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';

import { getPincodes, type Pincode } from '@/api/geography';
import { openRoute } from '@/app/navigation';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeSearchField } from '@/components/MoleculeSearchField';
import { useSnackbar } from '@/components/useSnackbar';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

/** Hands the picked pin code as `pincodeObj` to the screen that its parameter names. */
export function ScrSearchPincode() {
  const params = useRoute().params as { screen?: string } | undefined;
  const { height } = useDrawArea();
  const [searched, setSearched] = useState('');
  const [found, setFound] = useState<{ for: string; pincodes: Pincode[] }>();
  const { snackbar, showFailure } = useSnackbar();

  const takeReply = useEffectEvent(({ data, statusCode, message }: Awaited<ReturnType<typeof getPincodes>>) => {
    setFound({ for: searched, pincodes: data.pincodes ?? [] });
    if (statusCode !== 200) showFailure(message);
  });
  useEffect(() => {
    let isOld = false;
    void getPincodes(searched).then((reply) => isOld || takeReply(reply));
    return () => {
      isOld = true;
    };
  }, [searched]);

  return (
    <MoleculeScreen title="Add Pincode" helpSection={false} snackbar={snackbar}>
      <View style={styles.search}>
        <MoleculeSearchField value={searched} onTypeComplete={setSearched} />
      </View>
      {found?.for === searched ? (
        <FlatList
          data={found.pincodes}
          keyExtractor={(row) => String(row.pincode_id)}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.list}
          renderItem={({ item }) => (
            <AtomPressable
              onPress={() => params?.screen && openRoute(params.screen, { pincodeObj: item })}
              style={styles.row}
            >
              <AtomText text={`${item.pincode} , ${item.district_name}`} />
            </AtomPressable>
          )}
          ListEmptyComponent={<MoleculeEmptyList text={ovStrings.no_pincode_found} />}
        />
      ) : (
        <AtomSkeletonLoader type="list" length={Math.ceil(height / 100)} />
      )}
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  search: { paddingHorizontal: 16, paddingVertical: 12, backgroundColor: themeColors.grayBackground },
  list: { flexGrow: 1 },
  row: {
    justifyContent: 'center',
    minHeight: 56,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray8,
  },
});
