/*
 * Draws the page that takes the place of a screen whose rendering threw. It offers to draw the
 * screen again through `retry`, to go back, or to start over at the home page. The splash screen
 * is hidden as soon as the page is mounted.
 */
import { type ErrorBoundaryProps, router } from 'expo-router';
import { hideAsync as hideSplashScreen } from 'expo-splash-screen';
import { StatusBar } from 'expo-status-bar';
import { useEffect } from 'react';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Button, ScrollView, StyleSheet, Text, View } from '@/design-system';
import { s } from '../constants';
import { kitStyles } from '../styles';
import { useResetTo } from './navigation';

/** Stands in for a screen that failed to draw. What failed is nothing the user could use. */
export function ScreenErrorBoundary({ retry }: ErrorBoundaryProps) {
  const startAt = useResetTo();
  // If the very first screen fails, the splash screen may still be up and would cover this page. A
  // rejected hide is swallowed, since the page works the same without it.
  useEffect(() => {
    hideSplashScreen().catch(() => {});
  }, []);

  // The button back is left out where the router has nothing to go back to, such as when the
  // failed screen was the first one opened.
  return (
    <SafeAreaView style={kitStyles.screen}>
      <StatusBar style="dark" />
      <ScrollView contentContainerStyle={styles.content}>
        <View testID="screen-error" role="alert" style={[kitStyles.panel, styles.panel]}>
          <Text role="heading" style={kitStyles.sectionTitle}>
            Bu ekran açılamadı
          </Text>
          <Text style={kitStyles.body}>
            Beklenmeyen bir hata oluştu. Kayıtlı verileriniz etkilenmedi; ekranı yeniden deneyebilir veya
            başka bir ekrana geçebilirsiniz.
          </Text>
          <Button label="Tekrar dene" onPress={retry} />
          {router.canGoBack() && <Button label="Geri dön" variant="secondary" onPress={router.back} />}
          <Button label="Ana sayfaya dön" variant="secondary" onPress={() => startAt('/')} />
        </View>
      </ScrollView>
    </SafeAreaView>
  );
}

/**
 * `flexGrow` centres a short panel in the window and still lets a taller one scroll.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, justifyContent: 'center', padding: s.lg },
  panel: { alignSelf: 'center', gap: s.md, maxWidth: 560, width: '100%' },
});
