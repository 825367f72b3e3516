/*
 * Renders the mark with different sets of images and checks which image is shown, how wide it is,
 * and that a failed load ends in the initials.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { CompanyBrand } from '@/data';
import { CompanyMark } from './company-mark';

const plain: CompanyBrand = {
  logo: null,
  icon: null,
  name: 'Çınar Mobilya Ltd. Şti.',
  tagline: null,
  logoBackground: 'light',
};
const logo = { fileAssetId: 'logo', url: 'https://ornek.test/logo.png?imza=1' };
const icon = { fileAssetId: 'ikon', url: 'https://ornek.test/ikon.png?imza=2' };

// At size 50 only a real logo in the 'logo' variant gets three times the width, 150; an icon
// standing in for it stays square.
test.each([
  { variant: 'icon', images: { logo, icon }, shown: icon, width: 50 },
  { variant: 'icon', images: { logo }, shown: logo, width: 50 },
  { variant: 'logo', images: { logo, icon }, shown: logo, width: 150 },
  { variant: 'logo', images: { icon }, shown: icon, width: 50 },
] as const)('$variant of $images is $shown, $width wide', ({ variant, images, shown, width }) => {
  render(<CompanyMark brand={{ ...plain, ...images }} size={50} variant={variant} />);
  expect(screen.getByTestId('company-mark-image')).toHaveStyle({ height: 50, width });
  const image = screen.getByLabelText('Çınar Mobilya Ltd. Şti. logosu');
  // Its address is another one each time, so the device keeps it by its file.
  expect(image).toHaveProp('source', [{ uri: shown.url, cacheKey: shown.fileAssetId }]);

  // The icon and logo rows check that the other image isn't tried after a failure: the initials
  // come at once.
  fireEvent(image, 'error', { nativeEvent: {} });
  expect(screen.getByText('ÇM')).toBeVisible();
});
