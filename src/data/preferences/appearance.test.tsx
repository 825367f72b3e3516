/*
 * Renders two readers of the company appearance together and checks what they show against how
 * many requests were made. The session mocks supply the user and company that the shared query is
 * built from, while a spy on the client's get decides each answer. The first answer leaves fields
 * out to reach the fallbacks; the second fills them and is fetched through a refresh.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { DEFAULT_CHART_COLORS } from '@/domain';
import { apiClient } from '../http/api-client';
import { refreshCompanyAppearance, useChartColors, useCompanyBrand } from './appearance';

jest.mock('../session/auth', () => ({ useAuth: () => ({ user: { id: 'u' } }) }));
jest.mock('../session/tenant', () => ({
  useTenant: () => ({ selection: { companyId: 'c' } }),
  useSelectedCompany: () => ({ id: 'c', name: 'Kaya' }),
}));

const Brand = () => <Text>{useCompanyBrand().name}</Text>;
const Income = () => <Text>{useChartColors().income}</Text>;

test('readers share one answer, fall back where it is silent and follow a change together', async () => {
  const branding = { logoFileId: null, logoUrl: null, iconFileId: null, iconUrl: null };
  // With no displayName the brand takes the selected company's name, Kaya; without chartColors in
  // the answer, the default colours apply.
  const unnamed = { ...branding, primaryColor: null, documentFooter: null, displayName: null, tagline: null };
  const appearance = jest.spyOn(apiClient, 'get').mockResolvedValue({ branding: unnamed });
  render(
    <>
      <Brand />
      <Income />
    </>,
  );
  // Lets the pending answer arrive and both readers render again before anything is checked.
  await act(async () => {});
  expect(screen.getByText('Kaya')).toBeOnTheScreen();
  expect(screen.getByText(DEFAULT_CHART_COLORS.colors.income)).toBeOnTheScreen();
  expect(appearance).toHaveBeenCalledTimes(1);

  const colors = { ...DEFAULT_CHART_COLORS.colors, income: '#123456' };
  appearance.mockResolvedValue({
    branding: { ...unnamed, displayName: 'Kaya Mobilya' },
    chartColors: { palette: 'ozel', colors },
  });
  // The new answer has to be in place before this, since the refresh is what triggers the next
  // request.
  await act(async () => refreshCompanyAppearance());
  expect(screen.getByText('Kaya Mobilya')).toBeOnTheScreen();
  expect(screen.getByText('#123456')).toBeOnTheScreen();
  // The count runs on from the first load: one request then, and one more for both readers
  // together.
  expect(appearance).toHaveBeenCalledTimes(2);
});
