import { createElement, isValidElement, type ComponentType, type ReactElement, type ReactNode } from 'react';

/** A picture may be given drawn, or as the component that draws it. */
export type Picture = ReactElement | ComponentType;

export const drawPicture = (picture: Picture | null | undefined): ReactNode =>
  !picture || isValidElement(picture) ? picture : createElement(picture as ComponentType);
