import { getRandomColor } from '@/core/values';

/** Dark enough for white letters. */
export const drawCategoryColor = () => getRandomColor({ saturation: 90, lightness: 35 });

/** Two categories share a colour only when the second draw hits a taken one too. */
export const drawOtherColor = (taken: string[]) => {
  const color = drawCategoryColor();
  return taken.includes(color) ? drawCategoryColor() : color;
};
