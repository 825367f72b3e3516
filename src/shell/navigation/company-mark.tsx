import { useState } from 'react';
import { type CompanyBrand, useOptionalTenant } from '@/data';
import {
  Image,
  neutral,
  type StyleProp,
  StyleSheet,
  Text,
  useAccent,
  View,
  type ViewStyle,
} from '@/design-system';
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
  const { logoUrl, iconUrl, logoBackground, name } = brand;
  const { fill } = useAccent();
  const awaitsName = useOptionalTenant()?.loading && !name;
  const [brokenUrl, setBrokenUrl] = useState<string>();
  const url = variant === 'logo' ? logoUrl || iconUrl : iconUrl || logoUrl;
  const borderRadius = Math.round(0.26 * size);

  if (!url || url === brokenUrl) {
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

  const wide = variant === 'logo' && Boolean(logoUrl);
  return (
    <View
      accessible
      role="img"
      aria-label={name ? `${name} logosu` : 'Şirket logosu'}
      style={[
        { borderRadius, height: size, overflow: 'hidden', width: wide ? 3 * size : size },
        logoBackground === 'light' && { backgroundColor: neutral.white, padding: Math.round(0.08 * size) },
        style,
      ]}
      testID="company-mark-image"
    >
      <Image
        onError={() => setBrokenUrl(url)}
        resizeMode="contain"
        source={{ uri: url }}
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
