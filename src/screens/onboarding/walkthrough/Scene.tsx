import type { ReactNode } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { themeColors } from '@/core/theme';

/** The drawings' own units. Whatever stands on the counter ends at `counter`. */
export const SCENE = { width: 320, height: 340, counter: 300 };

export type PictureProps = { scale: number; isRunning: boolean };

type SceneProps = { scale: number; children: ReactNode; /** `Moving` parts, above the rest. */ moving: ReactNode };

export const Scene = ({ scale, children, moving }: SceneProps) => (
  <View aria-hidden style={{ width: SCENE.width * scale, height: SCENE.height * scale }}>
    <Svg width="100%" height="100%" viewBox={`0 0 ${SCENE.width} ${SCENE.height}`}>
      <Path d="M96.7 300a150 150 0 1 1 126.6 0z" fill={themeColors.light} fillOpacity={0.55} />
      {children}
    </Svg>
    {moving}
  </View>
);

type MovingProps = {
  scale: number;
  at: [x: number, y: number, width: number, height: number];
  progress: Animated.Value;
  /** Stops on the way from 0 to 1, with the distance moved and how much of the part is seen there. */
  stops: { at: number; x?: number; y?: number; opacity?: number }[];
  children: ReactNode;
};

/** A part of a scene that moves as a layer of its own, without the rest being drawn again. */
export function Moving({ scale, at: [x, y, width, height], progress, stops, children }: MovingProps) {
  const follow = (value: (stop: MovingProps['stops'][number]) => number) =>
    progress.interpolate({ inputRange: stops.map((stop) => stop.at), outputRange: stops.map(value) });
  const transform = [
    { translateX: follow((stop) => (stop.x ?? 0) * scale) },
    { translateY: follow((stop) => (stop.y ?? 0) * scale) },
  ];
  const place = { left: x * scale, top: y * scale, width: width * scale, height: height * scale };
  return (
    <Animated.View style={[styles.moving, place, { opacity: follow((stop) => stop.opacity ?? 1), transform }]}>
      <Svg width="100%" height="100%" viewBox={`0 0 ${width} ${height}`}>
        {children}
      </Svg>
    </Animated.View>
  );
}

const styles = StyleSheet.create({ moving: { position: 'absolute' } });
