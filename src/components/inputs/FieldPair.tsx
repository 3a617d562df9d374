import { Children, type ReactNode } from 'react';
import { View } from 'react-native';

import { fieldRows } from './fieldRows';

/** Short fields side by side. One that is left out gives its room to the other. */
export const FieldPair = ({ children }: { children: ReactNode }) => (
  <View style={fieldRows.row}>
    {Children.map(children, (field) => (field ? <View style={fieldRows.half}>{field}</View> : null))}
  </View>
);
