/*
 * Renders the text components and checks what reaches the screen: which values draw nothing, which
 * of several colours wins, and which runs a search marks.
 */
import { StyleSheet } from 'react-native';
import { render, screen } from '@testing-library/react-native';

import { themeColors } from '@/core/theme';

import { AtomHighlightText } from './AtomHighlightText';
import { AtomText } from './AtomText';

test.each([
  [0, '0'],
  ['A', 'A*'],
  ['', null],
  [undefined, null],
  [null, null],
  [false as const, null],
])('the text %j is drawn as %j', async (text, drawn) => {
  // Required in each row but that of 0, so the empty rows also prove that no lone star is drawn.
  await render(<AtomText text={text} isRequired={text !== 0} />);
  if (drawn === null) expect(screen.toJSON()).toBeNull();
  else expect(screen.getByText(drawn)).toBeOnTheScreen();
});

test('the colour that wins', async () => {
  const red = { color: 'red' };
  await render(
    <>
      <AtomText text="valid" theme="valid" fontProperty={{ customStyle: red }} />
      <AtomText text="own" theme="valid" customStyles={red} />
      <AtomText text="disabled" theme="disabled" customStyles={red} />
    </>,
  );
  const colorOf = (text: string) => StyleSheet.flatten(screen.getByText(text).props.style).color;
  // `customStyles` stand after the theme and beat it, a font's `customStyle` stands before it and
  // loses, and the grey of a disabled text is put on again after both.
  expect(['valid', 'own', 'disabled'].map(colorOf)).toEqual([themeColors.green, 'red', themeColors.gray4]);
});

test.each([
  ['Mivo 650', 'MIVO', ['Mivo']],
  ['aaa', 'aa', ['aa']],
  ['Paracetamol, paracetamol', 'ceta', ['ceta', 'ceta']],
  ['(Mivo)', 'mivo', []],
  ['Mivo', '', []],
])('in %j the search for %j marks %j', async (text, matchText, marked) => {
  await render(<AtomHighlightText text={text} matchText={matchText} highlightColor="gold" />);
  // An inexact query ignores case and also finds the whole text around a mark; the background
  // colour sorts out the marks themselves.
  const marks = screen
    .queryAllByText(matchText, { exact: false })
    .filter((run) => StyleSheet.flatten(run.props.style)?.backgroundColor === 'gold');
  expect(marks.map((run) => run.props.children)).toEqual(marked);
  expect(screen.getByText(marked.length > 0 ? text : `${text} `, { normalizer: (found) => found })).toBeOnTheScreen();
});
