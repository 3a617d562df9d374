/*
 * Takes a handwritten signature and hands it over as a PNG data address. Touches become lists of
 * points in one state, which is drawn twice: as it was written, on the visible sheet, and turned
 * upright, on an invisible one. Confirm reads the invisible sheet, so the picture comes out lying
 * the right way although the signer wrote along the height of the screen.
 */
import { useRef, useState } from 'react';
import { PanResponder, StyleSheet, View, type GestureResponderEvent } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { ModalWindow } from '@/components/ModalWindow';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { pathOf, upright, type Stroke } from './strokes';

/**
 * Confirming does not call close: whoever opens the window has to take it away once the picture
 * arrives.
 */
type Props = {
  close: () => void;
  /** Gets the drawing as a data address. */
  confirm: (picture: string) => void;
};

/**
 * The index is a sufficient key because strokes are only added at the end, extended in place or
 * cleared together.
 */
const Strokes = ({ strokes }: { strokes: Stroke[] }) =>
  strokes.map((stroke, index) => (
    <Path
      key={index}
      d={pathOf(stroke)}
      stroke={themeColors.fullBlack}
      strokeWidth={3}
      strokeLinecap="round"
      strokeLinejoin="round"
      fill="none"
    />
  ));

const PadButton = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <AtomPressable onDark onPress={onPress} style={styles.button}>
    <AtomText text={title} theme="headline_3" customStyles={[styles.turned, styles.buttonText]} />
  </AtomPressable>
);

/** A sheet to sign on. It is read with the phone turned a quarter turn anticlockwise, where a name has more room. */
export function InvoiceSettingsCreateSignature({ close, confirm }: Props) {
  // The canvas takes 0.7 of the width and the strips at its sides 15% each, which fills the row;
  // change one and the others must follow. On an area of 400 by 800 the canvas is 280 wide, and
  // the picture read from it is 800 by 280.
  const { width, height } = useDrawArea();
  const canvasWidth = 0.7 * width;
  const [strokes, setStrokes] = useState<Stroke[]>([]);
  const picture = useRef<Svg>(null);

  // Created once, so a render in the middle of a stroke doesn't replace the responder. Its
  // handlers therefore never see later values of strokes, and have to go through the updater form
  // of setStrokes.
  const [pen] = useState(() => {
    const at = ({ nativeEvent }: GestureResponderEvent): Stroke[number] => [nativeEvent.locationX, nativeEvent.locationY];
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onMoveShouldSetPanResponder: () => true,
      // Refuses to give up the touch when another view asks for it, which would cut the stroke
      // short.
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: (event) => {
        // Read before the updater, which may run after the handler is done. The drawings inside
        // the canvas take no touches, so the position counts from the canvas's own corner.
        const point = at(event);
        setStrokes((old) => [...old, [point]]);
      },
      onPanResponderMove: (event) => {
        const point = at(event);
        // Replaces the last stroke by a copy with one more point: [[a], [b]] and c give [[a], [b,
        // c]]. If the sheet was cleared while the finger was down, there is no last stroke and the
        // point begins a new one.
        setStrokes((old) => [...old.slice(0, -1), [...(old.at(-1) ?? []), point]]);
      },
    });
  });

  // An empty sheet is not confirmed. Width and height are swapped against the visible canvas
  // because the upright drawing lies on its side, and they must match the hidden sheet's view box.
  // The picture comes through a callback, so confirm runs after read has returned.
  const read = () => {
    if (strokes.length === 0) return;
    picture.current?.toDataURL((base64) => confirm(`data:image/png;base64,${base64}`), {
      width: height,
      height: canvasWidth,
    });
  };
  return (
    <ModalWindow aria-label={ovStrings.more.invoiceInfo.sign_below} onBackKey={close}>
      <View style={styles.window}>
        <View style={[styles.strips, { width }]}>
          <View style={styles.buttons}>
            <PadButton title={ovStrings.btn_clear} onPress={() => setStrokes([])} />
            <PadButton title={ovStrings.btn_confirm} onPress={read} />
          </View>
          <View
            {...pen.panHandlers}
            role="img"
            aria-label={ovStrings.more.invoiceInfo.signature}
            style={[styles.canvas, { width: canvasWidth }]}
          >
            <View style={styles.drawing}>
              <Svg width={canvasWidth} height={height}>
                <Strokes strokes={strokes} />
              </Svg>
            </View>
            {/* What is read: nobody sees it. Without the view box a phone draws it too large for its picture. */}
            <View aria-hidden style={styles.hidden}>
              <Svg ref={picture} width={height} height={canvasWidth} viewBox={`0 0 ${height} ${canvasWidth}`}>
                <Strokes strokes={upright(strokes, canvasWidth)} />
              </Svg>
            </View>
          </View>
          <View style={styles.head}>
            <AtomPressable aria-label="Back" onPress={close}>
              <ArrowLeft size={24} color={themeColors.light} style={styles.turned} />
            </AtomPressable>
            <AtomText
              role="heading"
              text={ovStrings.more.invoiceInfo.sign_below}
              theme="headline_3"
              customStyles={[styles.turned, styles.title]}
            />
          </View>
        </View>
      </View>
    </ModalWindow>
  );
}

/**
 * A rotation doesn't change the layout: the turned labels are still measured as if they lay flat.
 * Their fixed width of 120 is thus the room the text has along the strip, where the strip's own
 * narrow width would wrap it.
 */
const styles = StyleSheet.create({
  window: { flex: 1, alignItems: 'center', backgroundColor: themeColors.overlayNeutral },
  strips: { flex: 1, flexDirection: 'row' },
  buttons: { width: '15%', gap: 8, padding: 4, paddingVertical: 16 },
  button: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: 10,
    backgroundColor: themeColors.primary,
  },
  buttonText: { width: 120, color: themeColors.light, textAlign: 'center' },
  canvas: { overflow: 'hidden', backgroundColor: themeColors.light, cursor: 'auto' },
  drawing: { pointerEvents: 'none' },
  hidden: { position: 'absolute', top: 0, left: 0, opacity: 0, pointerEvents: 'none' },
  head: { width: '15%', alignItems: 'center', paddingTop: 24, gap: 64 },
  turned: { transform: [{ rotate: '90deg' }] },
  title: { width: 120, color: themeColors.light },
});
