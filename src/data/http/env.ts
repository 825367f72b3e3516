const withoutTrailingSlash = (url: string) => url.replace(/\/$/, '');

/** Fixed when the app is built. The addresses are public; nothing secret belongs here. */
export const mobileEnv = {
  appName: 'Kelvora',
  apiUrl: withoutTrailingSlash(process.env.EXPO_PUBLIC_API_URL ?? 'https://api.kelvora.example/api/v1'),
  siteUrl: withoutTrailingSlash(process.env.EXPO_PUBLIC_SITE_URL ?? 'https://kelvora.example'),
};

// The local service, which a phone may use during development, has no certificate.
if (!mobileEnv.apiUrl.startsWith('https://') && process.env.NODE_ENV !== 'development') {
  throw new Error('[Kelvora Mobile] Production API adresi HTTPS olmalıdır (EXPO_PUBLIC_API_URL).');
}
