import type { ConfigContext } from 'expo/config';

/** Raised with the version, as the store takes no build with a number that it has seen. */
function versionCodeOf(version = ''): number {
  const [major = 0, minor = 0, patch = 0] = version.split('.').map(Number);
  return (major * 100 + minor) * 100 + patch;
}

/** What the service's mails link to. The app opens these on the public web site's address. */
const linkedPaths = ['/reset-password', '/verify-email', '/accept-invitation'];

const linksTo = (siteUrl: string) => ({
  action: 'VIEW',
  autoVerify: true,
  data: linkedPaths.map((path) => ({ scheme: 'https', host: new URL(siteUrl).host, path })),
  category: ['BROWSABLE', 'DEFAULT'],
});

/** Adds to app.json what follows from the version and from the settings of the build. */
export default ({ config }: ConfigContext) => {
  const { EXPO_PUBLIC_SITE_URL: siteUrl, GOOGLE_SERVICES_JSON: googleServicesFile } = process.env;
  return {
    ...config,
    android: {
      ...config.android,
      versionCode: versionCodeOf(config.version),
      googleServicesFile,
      intentFilters: siteUrl ? [linksTo(siteUrl)] : [],
    },
  };
};
