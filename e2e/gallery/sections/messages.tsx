/*
 * Shows the message bar, page headers in several themes, and the loading indicators. The two
 * buttons call `showSuccess` and `showFailure` when pressed, while the headers and loaders are
 * drawn from fixed props. Importing the module also writes a sample video id to the app's store,
 * which is shared with everything else that uses it.
 */
import { View } from 'react-native';

import { AppHeader } from '@/components/AppHeader';
import { AtomButton } from '@/components/AtomButton';
import { AtomLoader } from '@/components/AtomLoader';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { showFailure, showSuccess } from '@/core/messages';
import { store } from '@/store';
import { updateYTVideoIds } from '@/store/home';

import { Group, LONG_NAME, Sample } from '../parts';

// Runs once on import, so the id is stored before the headers are first drawn. Its key is the same
// string as the `page_name` of the 'Import CSV File' header; rename them together.
store.dispatch(updateYTVideoIds({ view_sales: 'sample' }));

export function Messages() {
  return (
    <>
      <Group title="Message bar">
        <Sample of="2 seconds">
          <AtomButton state="primary" title="Success" onPress={() => showSuccess('Batch Synced Successfully')} />
        </Sample>
        <Sample of="5 seconds">
          <AtomButton
            state="outline"
            title="Failure"
            onPress={() => showFailure('app/customers/get_customers: No Internet Connection')}
          />
        </Sample>
      </Group>
      <Group title="Headers" isWide>
        <AppHeader title="Add Sale" bottomLine />
        <AppHeader title={LONG_NAME} theme="Primary" />
        <AppHeader title="Import CSV File" helpSection={false} page_name="view_sales" />
        <AppHeader title="Sales" theme="PrimaryWhite" noBackIcon helpSection={false} />
        <AppHeader title="Billing via Tapsight" theme="PrimaryBgScan" helpSection={false} />
        <AppHeader title="Billing via Tapsight" theme="PrimaryAccent" helpSection={false} />
      </Group>
      <Group title="Loading" isWide>
        <AtomLoader notFullScreen />
        <View>
          <AtomSkeletonLoader length={1} fixedHeight={84} />
          <AtomSkeletonLoader type="list" length={2} fixedHeight={120} />
        </View>
      </Group>
    </>
  );
}
