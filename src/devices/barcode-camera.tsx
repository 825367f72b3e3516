/*
 * Shows the camera's picture with an aiming frame and a torch switch, and passes on the codes that
 * the camera reports. A result goes through `expandUpcA` to the newest `onCode`. Repeats are not
 * held back here, so the receiver has to do that.
 */
import type { BarcodeScanningResult } from 'expo-camera';
import { useEffect, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { fontSize, MIN_TOUCH, s, theme } from '@/ui';
import { CameraView } from './camera';
import { SCANNABLE_BARCODE_TYPES } from './scan-gate';
import { expandUpcA } from './scanned-code';

type BarcodeCameraProps = {
  /** Receives a code again and again for as long as the camera sees it. */
  onCode: (code: string) => void;
};

/**
 * Made once outside the component, so that a new render, such as after switching the torch, hands
 * the camera the same object.
 */
const lookedFor = { barcodeTypes: [...SCANNABLE_BARCODE_TYPES] };

/** The live picture of the back camera, which reads the codes in it. */
export function BarcodeCamera({ onCode }: BarcodeCameraProps) {
  // Starts off with each mounting, so a torch that was on is off again after a pause that took the
  // camera away.
  const [torch, setTorch] = useState(false);

  // A changed handler would restart the camera on Android, and the browser would never call it.
  const latest = useRef(onCode);
  useEffect(() => {
    latest.current = onCode;
  }, [onCode]);
  // State without a setter keeps this one function for the component's whole life. It looks up
  // `latest.current` only when a code arrives, so it doesn't hold on to the first `onCode`.
  const [report] = useState(() => ({ data, type }: BarcodeScanningResult) => {
    latest.current(expandUpcA(data, type));
  });

  return (
    <View style={styles.frame}>
      <CameraView
        barcodeScannerSettings={lookedFor}
        enableTorch={torch}
        facing="back"
        onBarcodeScanned={report}
        style={StyleSheet.absoluteFill}
      />
      <View accessible role="img" aria-label="Barkod tarayıcı kamera görüntüsü" style={styles.aim} />
      <Pressable
        role="switch"
        aria-checked={torch}
        aria-label="Fener"
        onPress={() => setTorch(!torch)}
        style={[styles.torch, torch && styles.torchOn]}
      >
        <Text style={[styles.torchText, torch && { color: theme.textPrimary }]}>
          {torch ? 'Feneri kapat' : 'Feneri aç'}
        </Text>
      </Pressable>
    </View>
  );
}

/**
 * The aim covers about 127 of the 264 in height (22% off the top, 30% off the bottom). It only
 * guides the eye: a code outside it is reported as well.
 */
const styles = StyleSheet.create({
  frame: {
    alignItems: 'center',
    backgroundColor: theme.sidebarBg,
    borderRadius: 16,
    height: 264,
    justifyContent: 'flex-end',
    overflow: 'hidden',
    padding: s.sm,
  },
  aim: {
    borderColor: theme.textOnBrand,
    borderRadius: 12,
    borderWidth: 2,
    bottom: '30%',
    left: '10%',
    pointerEvents: 'none',
    position: 'absolute',
    right: '10%',
    top: '22%',
  },
  torch: {
    backgroundColor: theme.sidebarBg,
    borderRadius: MIN_TOUCH / 2,
    justifyContent: 'center',
    minHeight: MIN_TOUCH,
    paddingHorizontal: s.lg,
  },
  torchOn: { backgroundColor: theme.textOnBrand },
  torchText: { color: theme.textOnBrand, fontSize: fontSize.sm, fontWeight: 600 },
});
