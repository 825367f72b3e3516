/** Addresses that links lead to already, while their screens are still to be written. */
export const TO_COME: readonly string[] = [
  '/finance/purchase-suggestions',
  '/hr/attendance',
  '/hr/leaves',
  '/hr/payroll',
  '/hr/time-clock',
  '/personnel',
  '/personnel/*',
  '/settings/customization',
  '/setup',
];
