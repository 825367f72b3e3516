/*
 * Checks that a closing slash of the site is not doubled before the path.
 */
import { legalUrl, PUBLIC_SITE_URL } from './legal-links';

test('documents lie under the public site', () => {
  expect(legalUrl('kvkk', 'https://ornek.test/')).toBe('https://ornek.test/kvkk');
  expect(legalUrl('kvkk')).toBe(`${PUBLIC_SITE_URL}/kvkk`);
});
