import { fireEvent, render, screen } from '@testing-library/react-native';
import type { CompanyBrand } from '@/data';
import { Image } from '@/design-system';
import { CompanyMark } from './company-mark';

const plain: CompanyBrand = {
  logoUrl: null,
  iconUrl: null,
  name: 'Çınar Mobilya Ltd. Şti.',
  tagline: null,
  logoBackground: 'light',
};
const logoUrl = 'https://ornek.test/logo.png';
const iconUrl = 'https://ornek.test/ikon.png';

test.each([
  { variant: 'icon', images: { logoUrl, iconUrl }, shown: iconUrl, width: 50 },
  { variant: 'icon', images: { logoUrl }, shown: logoUrl, width: 50 },
  { variant: 'logo', images: { logoUrl, iconUrl }, shown: logoUrl, width: 150 },
  { variant: 'logo', images: { iconUrl }, shown: iconUrl, width: 50 },
] as const)('$variant of $images is $shown, $width wide', ({ variant, images, shown, width }) => {
  render(<CompanyMark brand={{ ...plain, ...images }} size={50} variant={variant} />);
  expect(screen.getByLabelText('Çınar Mobilya Ltd. Şti. logosu')).toHaveStyle({ height: 50, width });
  const image = screen.UNSAFE_getByType(Image);
  expect(image.props.source).toEqual({ uri: shown });

  fireEvent(image, 'error');
  expect(screen.getByText('ÇM')).toBeVisible();
});
