import {
  AndroidConfig,
  CodeGenerator,
  type ConfigPlugin,
  withAndroidManifest,
  withAndroidStyles,
  withAppBuildGradle,
  withMainApplication,
  withPlugins,
} from 'expo/config-plugins';

/**
 * Android restarts the app, and open forms are lost, when a scanner connects or falls asleep, which changes
 * how one navigates, and when another size of texts or of everything is chosen. React Native follows both sizes.
 */
const keepFormsOpen: ConfigPlugin = (config) =>
  withAndroidManifest(config, (config) => {
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(config.modResults);
    activity.$['android:configChanges'] += '|navigation|fontScale|density';
    return config;
  });

/** Some makers' dark mode recolours every app that doesn't refuse it. */
const keepOwnColours: ConfigPlugin = (config) =>
  withAndroidStyles(config, (config) => {
    config.modResults = AndroidConfig.Styles.assignStylesValue(config.modResults, {
      add: true,
      parent: AndroidConfig.Styles.getAppThemeGroup(),
      name: 'android:forceDarkAllowed',
      value: 'false',
      targetApi: '29',
    });
    return config;
  });

const imports = `import com.facebook.react.modules.network.OkHttpClientProvider
import java.util.concurrent.TimeUnit
import okhttp3.ConnectionPool`;

/**
 * React Native's own client waits on a dead connection for ever, gives the same one to the next request,
 * and keeps the service's answers on the device, where they outlive the session.
 *
 * Pings find dead connections. On a weak line they would wait behind a file that is being sent, and their late
 * answers would end its connection; so files go over one of their own, where they hold up no other request either.
 */
const httpClient = `    OkHttpClientProvider.setOkHttpClientFactory {
      val forFiles = OkHttpClientProvider.createClientBuilder()
        .connectTimeout(10, TimeUnit.SECONDS)
        .readTimeout(60, TimeUnit.SECONDS)
        .writeTimeout(60, TimeUnit.SECONDS)
        .build()
      forFiles.newBuilder()
        .connectionPool(ConnectionPool())
        .pingInterval(15, TimeUnit.SECONDS)
        .addInterceptor { chain ->
          val request = chain.request()
          val isFile = request.body?.contentType()?.type == "multipart"
          if (isFile) forFiles.newCall(request).execute() else chain.proceed(request)
        }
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
  withPlugins(config, [keepFormsOpen, keepOwnColours, noticeDeadConnections, signReleases]);

export default withAndroidSettings;
