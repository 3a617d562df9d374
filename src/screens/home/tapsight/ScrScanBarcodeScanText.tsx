/*
 * Reads codes by camera or by typing and sends them to the connected desktop one after another. On
 * mounting it asks for a key, and each send waits for that key and for the send before it. A
 * missing key or a failed send raises the drawer, whose button asks for a new key and leaves the
 * screen if there is none.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { checkSocketConnection, sendScannedBarcode } from '@/api/desktop';
import { AppScanQr } from '@/components/AppScanQr';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { useSuccess } from '@/core/messages';
import { goBack, quickActionBackNavigationSuper } from '@/navigation/navigation';

import { DrawerSocketConnectionFailed } from './DrawerSocketConnectionFailed';

const leave = quickActionBackNavigationSuper(() => {
  goBack();
  return true;
});

const findKey = async () => {
  const { data, statusCode } = await checkSocketConnection();
  return statusCode === 200 ? (data.unique_key ?? '') : '';
};

/** The phone as the barcode reader of the desktop: each code goes onto the bill that is open there. */
export function ScrScanBarcodeScanText() {
  const isFocused = useScreenFocus();
  const [hasFailed, setHasFailed] = useState(false);
  const [isChecking, setIsChecking] = useState(false);
  /** Codes read before it has come wait for it. */
  const key = useRef<Promise<string>>(undefined);
  // The newest send. The next one waits for it, so codes arrive in the order they were read.
  const last = useRef<Promise<unknown>>(undefined);
  const isGone = useRef(false);

  const connect = useEffectEvent(() => {
    key.current = findKey();
    void key.current.then((found) => setHasFailed(found === ''));
  });
  useEffect(() => {
    // Reset here because an effect can run again after its cleanup, with the same refs.
    isGone.current = false;
    connect();
    return () => void (isGone.current = true);
  }, []);

  const showSuccess = useSuccess();
  const send = (barcode: string) => {
    const asked = key.current!;
    // For the first code last.current is undefined, which Promise.all passes through, so only the
    // key is waited for.
    const sent = Promise.all([asked, last.current]).then(async ([unique_key]) => {
      // Without a key no request is made, and the caller gets false.
      if (unique_key === '') return false;
      const { statusCode } = await sendScannedBarcode(unique_key, barcode);
      if (statusCode === 200) showSuccess('Barcode Scanned');
      // A late failure says nothing of a connection that was renewed meanwhile.
      else setTimeout(() => asked === key.current && !isGone.current && setHasFailed(true), 500);
      return statusCode === 200;
    });
    last.current = sent;
    return sent;
  };

  async function tryAgain() {
    setIsChecking(true);
    const asked = findKey();
    const found = await asked;
    // Once the screen is gone, leave() would go back from whichever screen is then shown.
    if (isGone.current) return;
    setIsChecking(false);
    setHasFailed(false);
    // The key is replaced only on success. Timers of sends made with the old one then fail their
    // asked === key.current test and cannot raise the drawer again.
    if (found === '') leave();
    else key.current = asked;
  }

  return (
    <>
      <AppScanQr
        isOpen
        close={leave}
        vibrate
        manualInputTimeout={7000}
        barcodeValid
        showDefaultHeader
        waitsAfterTen
        onScanned={({ data }) => void send(data)}
        onTypeComplete={send}
      />
      <DrawerSocketConnectionFailed
        isModalVisible={hasFailed && isFocused}
        isChecking={isChecking}
        onDismiss={() => void tryAgain()}
      />
    </>
  );
}
