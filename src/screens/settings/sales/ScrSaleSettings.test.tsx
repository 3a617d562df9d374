/*
 * Renders the screen in a real navigator against a back end whose saves stay open until the test
 * ends them. So the test decides when each answer comes, and can make two choices while the first
 * is still under way. The settings it reads come from a variable that is replaced halfway, as if a
 * colleague had saved.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react-native';

import type { SettingEntry } from '@/api/settings';
import { api, reply } from '@test/backEnd';
import { renderScreen } from '@test/renderScreen';

import { ScrSaleSettings } from './ScrSaleSettings';

jest.mock('@/api/fetchAPI');
jest.mock('@/core/marketing', () => ({ trackMarketingEvent: async () => {} }));

const Stack = createNativeStackNavigator();
/**
 * Visible for both kinds of business, so it shows whatever the store holds. The key doubles as the
 * title, by which the test finds the button.
 */
const entry = (binding_key: string, isOn = false): SettingEntry => ({
  binding_key,
  header: binding_key,
  type: 'drawer',
  is_visible_for_retailer: true,
  is_visible_for_distributor: true,
  options: [
    { label: 'Yes', is_selected: isOn },
    { label: 'No', is_selected: !isOn },
  ],
});
/**
 * A button is named by its title and its present value, so this works just for a setting that
 * stands at "No".
 */
const choose = async (name: string) => {
  await fireEvent.press(screen.getByRole('button', { name: `${name}, No` }));
  await fireEvent.press(screen.getByRole('radio', { name: 'Yes' }));
};

// On a busy machine the save would count as slow, and cover the list before the second choice.
beforeEach(() => jest.useFakeTimers());

test('a choice names only itself, one made while another is saved waits for its turn, and then those of others show', async () => {
  // `end` answers the held request with the given status.
  const saves: { body: object; end: (status: number) => void }[] = [];
  let stored = ['One', 'Two', 'Three'].map((name) => entry(name));
  api.mockImplementation((path, body = {}) =>
    path === 'app/business/get_sale_settings'
      ? Promise.resolve(reply(200, { mobile_section: { sale_setting: stored } }))
      : new Promise((resolve) => saves.push({ body, end: (status) => resolve(reply(status, {}, 'Refused')) })),
  );
  await renderScreen(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="ScrSaleSettings" component={ScrSaleSettings} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await choose('One');
  await choose('Two');
  // The second choice is made but not sent: its request follows the answer to the first.
  expect(saves).toHaveLength(1);
  await act(async () => saves[0].end(500));
  // Somebody else has changed the third meanwhile.
  stored = [entry('One'), entry('Two', true), entry('Three', true)];
  await act(async () => saves[1].end(200));
  const yes = [expect.objectContaining({ label: 'Yes', is_selected: true }), expect.objectContaining({ is_selected: false })];
  expect(saves.map(({ body }) => body)).toEqual(
    ['One', 'Two'].map((binding_key) => ({ sale_setting: [expect.objectContaining({ binding_key, options: yes })] })),
  );
  // "One" was refused and stands at "No" again, "Two" was saved, and "Three" can come only from
  // reading the list anew after the last save.
  for (const name of ['One, No', 'Two, Yes', 'Three, Yes']) expect(screen.getByRole('button', { name })).toBeOnTheScreen();
});
