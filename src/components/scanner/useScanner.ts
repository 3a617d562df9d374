import { useEffect, useEffectEvent, useReducer, useRef, useState } from 'react';

import type { AppScanQrProps } from '@/components/AppScanQr';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { showFailure } from '@/core/messages';
import { playBeep } from '@/platform/beep';
import type { ScannedCode } from '@/platform/camera';
import { vibrate } from '@/platform/vibration';

const REARM_TIME = 400;
const FIELD_TIME = 8000;
/** A code of 13 characters is typed through 10: only a pause tells that it ends there. */
const SHORT_CODE_PAUSE = 1000;
/** Where it cannot be taken back, as on the bill of a desktop. */
const SENT_CODE_PAUSE = 3000;

/** What the scanner does, apart from how it looks. */
export function useScanner(props: AppScanQrProps) {
  const { isOpen = false, autoClose = false, hideManualInput = false, manualInputTimeout = FIELD_TIME } = props;
  const [isScanning, setIsScanning] = useState(false);
  const [isTorchOn, setIsTorchOn] = useState(false);
  const [isFieldDue, setIsFieldDue] = useState(false);
  /** One that was sent, came back or is left after deleting goes no further by itself. */
  const [typed, setTyped] = useState<{ code: string; held?: 'sent' | 'back' | 'left' }>({ code: '' });
  const [isValid, setIsValid] = useState(true);
  const isFocused = useScreenFocus();

  const reset = () => {
    setIsFieldDue(false);
    setTyped({ code: '' });
    setIsValid(true);
    setIsTorchOn(false);
  };
  const phase = `${isOpen} ${isScanning}`;
  const [lastPhase, setLastPhase] = useState(phase);
  if (phase !== lastPhase) {
    setLastPhase(phase);
    reset();
  }
  // New props mean that the owner has drawn the overlay again, with its verdict on the typed code.
  const [lastProps, setLastProps] = useState(props);
  if (props !== lastProps) {
    setLastProps(props);
    setIsValid(props.barcodeValid ?? true);
  }

  const [fieldRound, restartFieldTimer] = useReducer((round: number) => round + 1, 0);
  useEffect(() => {
    if (!isOpen || !isScanning || hideManualInput) return;
    const timer = setTimeout(() => setIsFieldDue(true), manualInputTimeout);
    return () => clearTimeout(timer);
  }, [isOpen, isScanning, hideManualInput, manualInputTimeout, fieldRound]);

  const leave = () => {
    reset();
    props.close?.();
  };

  // The camera reports one code many times a second.
  const isArmed = useRef(true);
  const read = (code: ScannedCode) => {
    if (!isScanning || !isArmed.current) return;
    isArmed.current = false;
    setTimeout(() => {
      isArmed.current = true;
    }, REARM_TIME);

    if (autoClose) leave();
    if (props.scanOff) return;
    playBeep();
    if (props.vibrate) vibrate();
    setIsScanning(false);
    const { barCodeTypes } = props;
    if (!barCodeTypes?.length || barCodeTypes.includes(code.type)) props.onScanned(code);
    else showFailure('Invalid Code');
  };

  const waitsAfterTen = autoClose || props.waitsAfterTen === true;
  const complete = (code: string, isWhole = code.length === 13) => {
    if (!props.onTypeComplete) return;
    const sent = props.onTypeComplete(code);
    setIsValid(true);
    if (autoClose) leave();
    // After ten digits three more can follow.
    else if (waitsAfterTen) setTyped(isWhole ? { code: '' } : { code, held: 'sent' });
    void sent?.then((hasArrived) => {
      if (!hasArrived) setTyped((now) => (now.code === '' || now.code === code ? { code, held: 'back' } : now));
    });
  };
  const completeAfterPause = useEffectEvent(complete);
  useEffect(() => {
    if (!waitsAfterTen || typed.held || typed.code.length !== 10) return;
    const timer = setTimeout(() => completeAfterPause(typed.code), autoClose ? SHORT_CODE_PAUSE : SENT_CODE_PAUSE);
    return () => clearTimeout(timer);
  }, [waitsAfterTen, autoClose, typed]);

  const type = (code: string) => {
    const isLeft = props.waitsAfterTen && code.length < typed.code.length;
    setTyped({ code, held: isLeft ? 'left' : undefined });
    if (!isLeft && (code.length === 13 || (code.length === 10 && !waitsAfterTen))) complete(code);
    else if (code.length !== 10) setIsValid(true);
  };
  /** The submit key says that no digit follows. */
  const submit = () => {
    const { code, held } = typed;
    if (held === 'sent') setTyped({ code: '' });
    else if (code.length === 10 || code.length === 13) complete(code, true);
  };

  const answerBackKey = () => {
    if (isFieldDue && !hideManualInput) setIsFieldDue(false);
    else leave();
  };
  useBackKey(() => {
    answerBackKey();
    return true;
  }, isOpen);

  return {
    isScanning,
    isTorchOn,
    /** The camera rests while another screen lies above. */
    isInFront: isFocused,
    hasField: isFieldDue && isScanning && !hideManualInput,
    typedCode: typed.code,
    isValid,
    read,
    type,
    submit,
    leave,
    answerBackKey,
    toggleScanning: () => setIsScanning(!isScanning),
    toggleTorch: () => setIsTorchOn(!isTorchOn),
    tapBeside: () => {
      setIsFieldDue(false);
      restartFieldTimer();
      props.onPress?.();
    },
  };
}

export type Scanner = ReturnType<typeof useScanner>;
