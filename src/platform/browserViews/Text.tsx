/*
 * Renders a text as a `div`, or as a `span` when it stands inside another text, which it learns
 * from the library's context. The outermost text provides that context, and the nested ones
 * inherit its font and colour. `useElement` builds the element from the props together with the
 * click handler and styles chosen here.
 */
import { useContext, type MouseEvent } from 'react';
import StyleSheet from 'react-native-web/dist/exports/StyleSheet';
import TextAncestorContext from 'react-native-web/dist/exports/Text/TextAncestorContext';

import { useElement, type ElementProps } from './useElement';

type Props = ElementProps & {
  numberOfLines?: number;
  selectable?: boolean;
  onClick?: (event: MouseEvent) => void;
  onPress?: (event: MouseEvent) => void;
};

/** Stands in for the library's own, as `View` does. */
export default function Text(props: Props) {
  // 0 means no limit. 1 cuts the text by forbidding it to wrap, while 3, for example, sets
  // `WebkitLineClamp: 3` and needs the box styles of `moreLines`.
  const { numberOfLines = 0, selectable, onClick, onPress } = props;
  const isInText = useContext(TextAncestorContext);
  const pressed = (event: MouseEvent) => {
    // Otherwise a press on a text inside something pressable would count for both.
    event.stopPropagation();
    onPress?.(event);
  };
  // A given `onClick` replaces `onPress` altogether, and then nothing here stops the event from
  // going further up.
  const element = useElement(isInText ? 'span' : 'div', props, {
    onClick: onClick ?? (onPress && pressed),
    style: [
      numberOfLines > 1 && { WebkitLineClamp: numberOfLines },
      isInText ? styles.textHasAncestor$raw : styles.text$raw,
      numberOfLines === 1 && styles.oneLine,
      numberOfLines > 1 && styles.moreLines,
      props.style,
      selectable === true && styles.selectable,
      selectable === false && styles.notSelectable,
      onPress && styles.pressable,
    ],
  });
  return isInText ? element : <TextAncestorContext value>{element}</TextAncestorContext>;
}

const text = {
  backgroundColor: 'transparent',
  border: '0 solid black',
  boxSizing: 'border-box',
  color: 'black',
  display: 'inline',
  font: '14px System',
  listStyle: 'none',
  margin: 0,
  padding: 0,
  position: 'relative',
  textAlign: 'start',
  textDecoration: 'none',
  whiteSpace: 'pre-wrap',
  wordWrap: 'break-word',
};
const styles = StyleSheet.create({
  text$raw: text,
  textHasAncestor$raw: { ...text, color: 'inherit', font: 'inherit', textAlign: 'inherit', whiteSpace: 'inherit' },
  oneLine: {
    maxWidth: '100%',
    overflow: 'hidden',
    textOverflow: 'ellipsis',
    whiteSpace: 'nowrap',
    wordWrap: 'normal',
  },
  moreLines: {
    display: '-webkit-box',
    maxWidth: '100%',
    overflow: 'clip',
    textOverflow: 'ellipsis',
    WebkitBoxOrient: 'vertical',
  },
  notSelectable: { userSelect: 'none' },
  selectable: { userSelect: 'text' },
  pressable: { cursor: 'pointer' },
});
