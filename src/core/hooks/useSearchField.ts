import { useState } from 'react';

/**
 * The text of a search field, and whether the back end has answered for it. Nothing else can tell that an entry is
 * missing: a search that offers to create one too early lets the user create what exists already.
 */
export function useSearchField(firstText = '') {
  const [text, setText] = useState(firstText);
  const [isTyping, setIsTyping] = useState(false);
  const [answeredText, setAnsweredText] = useState('');
  return {
    /** As it stood at the last pause in the typing. */
    text,
    show: (newText: string) => {
      setText(newText);
      setIsTyping(false);
    },
    /** For every keystroke: redraws the owner at the first one only. */
    onChangeText: (typed: string) => setIsTyping(typed !== text),
    /** The text whose search succeeded last; none after a failed one. */
    setAnsweredText,
    isTyping,
    isAnswered: text !== '' && !isTyping && answeredText === text,
  };
}
