/*
 * Picks the image that suits the wanted variant and falls back to a coloured square with the
 * company's initials when there is none or it can't be loaded. The only state is the address of
 * the image that failed, which the image's error handler sets and the next render compares with
 * the current one.
 */
import { useState } from 'react';
import { type CompanyBrand, useOptionalTenant } from '@/data';
import { neutral, type StyleProp, StyleSheet, Text, useAccent, View, type ViewStyle } from '@/design-system';
import { StoredImage } from '@/devices/stored-image';
import { companyInitials } from '@/domain';
import { theme } from '@/ui';

type CompanyMarkProps = {
  brand: CompanyBrand;
  size: number;
  /** The wide logo, or the square icon. Each stands in for the other. */
  variant?: 'icon' | 'logo';
  style?: StyleProp<ViewStyle>;
};

/** The company's image, or its initials where it has none. */
export function CompanyMark({ brand, size, variant = 'icon', style }: CompanyMarkProps) {
  const { logo, icon, logoBackground, name } = brand;
  const { fill } = useAccent();
  // While the tenant is loading and no name is known, the square stays without letters, so that no
  // initials appear that the real name would soon replace.
  const awaitsName = useOptionalTenant()?.loading && !name;
  // Holds the address instead of a flag, so an image with a new address is tried again.
  const [brokenUrl, setBrokenUrl] = useState<string>();
  const image = variant === 'logo' ? (logo ?? icon) : (icon ?? logo);
  const borderRadius = Math.round(0.26 * size);

  if (!image || image.url === brokenUrl) {
    return (
      <View
        accessible
        role="img"
        aria-label={name || 'Şirket'}
        style={[styles.initials, { backgroundColor: fill, borderRadius, height: size, width: size }, style]}
        testID="company-mark-initials"
      >
        <Text allowFontScaling={false} style={[styles.letters, { fontSize: Math.round(0.4 * size) }]}>
          {awaitsName ? null : companyInitials(name)}
        </Text>
      </View>
    );
  }

  // Asks for the logo itself, not just the variant, since `image` may be the icon standing in,
  // which would get a box three times too wide.
  const wide = variant === 'logo' && logo !== null;
  return (
    <View
      style={[
        { borderRadius, height: size, overflow: 'hidden', width: wide ? 3 * size : size },
        logoBackground === 'light' && { backgroundColor: neutral.white, padding: Math.round(0.08 * size) },
        style,
      ]}
      testID="company-mark-image"
    >
      <StoredImage
        {...image}
        label={name ? `${name} logosu` : 'Şirket logosu'}
        contentFit="contain"
        onError={() => setBrokenUrl(image.url)}
        style={styles.image}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  initials: { alignItems: 'center', justifyContent: 'center' },
  letters: { color: theme.textOnBrand, fontWeight: 800 },
  image: { height: '100%', width: '100%' },
});
