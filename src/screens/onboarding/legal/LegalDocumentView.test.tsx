/*
 * Renders both legal screens with their real texts and checks how their rows fold and how clauses
 * are numbered. The rows are found by role and accessible name, so the tests depend on the "1. "
 * prefix that LegalDocumentView puts before a header. The section counts are written out here and
 * have to change together with the documents.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { renderScreen } from '@test/renderScreen';

import { ScrPrivacyPolicy } from './ScrPrivacyPolicy';
import { ScrTermsAndServices } from './ScrTermsAndServices';

/**
 * Queries the tree anew at each call, so a check after a press sees the current state. The pattern
 * needs a number and a dot, which leaves out the row of the preface.
 */
const numberedRows = () => screen.getAllByRole('button', { name: /^\d+\. / });

// The last column is the number of sections in the document. Adding or removing a section fails
// the test until this number follows.
test.each([
  ['terms of service', ScrTermsAndServices, 30],
  ['privacy policy', ScrPrivacyPolicy, 14],
])('the %s opens folded, and its parts unfold independently', async (_, Screen, count) => {
  await renderScreen(<Screen />);
  expect(numberedRows()).toHaveLength(count);
  // The queryAll form returns an empty list when nothing matches, where getAll would throw.
  expect(screen.queryAllByRole('button', { expanded: true })).toHaveLength(0);

  await fireEvent.press(screen.getByRole('button', { name: 'Preface' }));
  // Index 3 is the fourth section. Together with the preface and the last section, index 29 or 13,
  // it makes the three open rows expected below.
  await fireEvent.press(numberedRows()[3]);
  await fireEvent.press(numberedRows()[count - 1]);
  expect(screen.getAllByRole('button', { expanded: true })).toHaveLength(3);

  // A second press folds the fourth section again, while the last one has to stay open. This would
  // fail if opening or closing one row reset the others.
  await fireEvent.press(numberedRows()[3]);
  expect(numberedRows()[3]).toBeCollapsed();
  expect(numberedRows()[count - 1]).toBeExpanded();
});

test('clauses carry the number of their section', async () => {
  await renderScreen(<ScrTermsAndServices />);
  await fireEvent.press(numberedRows()[3]);
  // The clauses are joined by a blank line, but the text query collapses white space to single
  // spaces by default. That is why one space before 4.2 matches, and why the dot, which does not
  // match a line break, can span the first clause.
  expect(screen.getByText(/^4\.1 .* 4\.2 /)).toBeOnTheScreen();
});
