/*
 * Drives the filter sheet through a small host that opens and closes it. An option is marked, the
 * sheet dismissed without applying, then reopened so a sort can be applied. What reaches onApply
 * shows whether the earlier mark outlasted the closing, with forgetsMarks on and off.
 */
import { useState } from 'react';
import { fireEvent, screen } from '@testing-library/react-native';

import { AtomButton } from '@/components/AtomButton';
import { chosenOption, type Filters } from '@/core/filters';

import { renderScreen } from '../../../test/renderScreen';
import { PartiesFiltersModal, type AppliedFilters } from './PartiesFiltersModal';

const choices: Filters = {
  groups: [{ filter_alias: 'Balance', filter_options: [{ filter_alias: 'Due' }] }],
  sorts: [{ sort_alias: 'By Name' }],
};
const load = async () => ({ statusCode: 200, message: '', data: choices });

function List({ forgetsMarks, onApply }: { forgetsMarks: boolean; onApply: (applied: AppliedFilters) => void }) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <AtomButton title="Open" onPress={() => setIsOpen(true)} />
      <PartiesFiltersModal
        isModalVisible={isOpen}
        onCloseModal={() => setIsOpen(false)}
        load={load as never}
        parentFocused
        forgetsMarks={forgetsMarks}
        onApply={onApply}
      />
    </>
  );
}

// With true the mark is gone, so no option arrives; with false 'Due' is still marked and goes out
// with the later Apply.
test.each([
  [true, undefined],
  [false, 'Due'],
])('a mark that was never applied is forgotten, or its group is open the next time: %s', async (forgetsMarks, applied) => {
  const onApply = jest.fn();
  await renderScreen(<List forgetsMarks={forgetsMarks} onApply={onApply} />);
  const press = async (text: string) => fireEvent.press(await screen.findByText(text));
  await press('Open');
  await press('Balance');
  await press('Due');
  // fireEvent climbs from the text to the nearest onRequestClose handler, so the sheet closes
  // without applying.
  await fireEvent(screen.getByText('Apply'), 'requestClose');
  await press('Open');
  expect(Boolean(screen.queryByText('Due'))).toBe(applied !== undefined);
  await fireEvent.press(await screen.findByLabelText(/^Sort/));
  await press('By Name');
  await press('Apply');
  // Reading the first call also proves that dismissing did not apply: such a call would carry no
  // 'By Name'.
  const [{ groups, sort }] = onApply.mock.calls[0] as [AppliedFilters];
  expect(chosenOption({ groups, sorts: [] })?.filter_alias).toBe(applied);
  expect(sort).toMatchObject({ sort_alias: 'By Name' });
});
