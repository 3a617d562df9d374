import { useContext } from 'react';
import StyleSheet from 'react-native-web/dist/exports/StyleSheet';
import TextAncestorContext from 'react-native-web/dist/exports/Text/TextAncestorContext';

import { useElement, type ElementProps } from './useElement';

/** Stands in for the library's own, which prepares each of the thousands on a screen for every event there is. */
export default function View(props: ElementProps) {
  const isInText = useContext(TextAncestorContext);
  const style = [styles.view$raw, isInText && styles.inline, props.style];
  // A tab says whether it is `hidden`, and then nobody can touch it. Should it say so a second time by letting touches
  // through or not, the browser would look through every element in it at each change of the tab.
  return useElement('div', props, props.hidden === undefined ? { style } : { style, pointerEvents: 'box-none' });
}

const styles = StyleSheet.create({
  view$raw: {
    alignContent: 'flex-start',
    alignItems: 'stretch',
    backgroundColor: 'transparent',
    border: '0 solid black',
    boxSizing: 'border-box',
    display: 'flex',
    flexBasis: 'auto',
    flexDirection: 'column',
    flexShrink: 0,
    listStyle: 'none',
    margin: 0,
    minHeight: 0,
    minWidth: 0,
    padding: 0,
    position: 'relative',
    textDecoration: 'none',
    zIndex: 0,
  },
  inline: { display: 'inline-flex' },
});
