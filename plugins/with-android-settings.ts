import {
  AndroidConfig,
  CodeGenerator,
  type ConfigPlugin,
  withAndroidManifest,
  withAppBuildGradle,
  withMainApplication,
  withPlugins,
} from 'expo/config-plugins';

/** A scanner that connects or falls asleep changes how one navigates, for which Android restarts the app. */
const surviveScanners: ConfigPlugin = (config) =>
  withAndroidManifest(config, (config) => {
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(config.modResults);
    activity.$['android:configChanges'] += '|navigation';
    return config;
  });

const imports = `import com.facebook.react.modules.network.OkHttpClientProvider
import java.util.concurrent.TimeUnit`;

/**
 * React Native's own client waits on a dead connection for ever, gives the same one to the next request,
 * and keeps the service's answers on the device, where they outlive the session.
 */
const httpClient = `    OkHttpClientProvider.setOkHttpClientFactory {
      OkHttpClientProvider.createClientBuilder()
        .connectTimeout(10, TimeUnit.SECONDS)
        .readTimeout(60, TimeUnit.SECONDS)
        .writeTimeout(60, TimeUnit.SECONDS)
        .pingInterval(10, TimeUnit.SECONDS)
        .build()
    }`;

const noticeDeadConnections: ConfigPlugin = (config) =>
  withMainApplication(config, (config) => {
    const insert = (tag: string, newSrc: string, anchor: RegExp) => {
      const { contents: src } = config.modResults;
      const merged = CodeGenerator.mergeContents({ tag, src, newSrc, anchor, offset: 0, comment: '//' });
      config.modResults.contents = merged.contents;
    };
    insert('http-client-imports', imports, /^import expo\.modules\.ApplicationLifecycleDispatcher/);
    insert('http-client', httpClient, /loadReactNative\(this\)/);
    return config;
  });

const signReleases: ConfigPlugin = (config) =>
  withAppBuildGradle(config, (config) => {
    config.modResults.contents += "\napply from: '../../plugins/signing.gradle'\n";
    return config;
  });

/** What the app needs of its native project beyond what the plugins of its libraries write. */
const withAndroidSettings: ConfigPlugin = (config) =>
  withPlugins(config, [surviveScanners, noticeDeadConnections, signReleases]);

export default withAndroidSettings;
