import { AndroidConfig, type ConfigPlugin, withMainApplication } from 'expo/config-plugins';

const FIRST_LINE = 'super.onCreate()';

/**
 * Error reports leave the phone through the reporter's native half. Started here, before any script runs, it also sees
 * crashes that the scripts can't. Those of the scripts themselves are reported from there, once. Its own reports don't
 * pass the app's scrubbing, so what names a person or a phone is taken out here.
 */
export const withErrorReporting: ConfigPlugin<{ address: string }> = (config, { address }) => {
  if (!address) return config;
  return withMainApplication(config, (mod) => {
    const { contents, language } = mod.modResults;
    const start = `${FIRST_LINE}
    SentryAndroid.init(this) { options ->
      options.dsn = ${kotlinText(address)}
      options.environment = "production"
      // Otherwise a number that stays with the installation: sessions go out with it, past what follows.
      options.distinctId = UUID.randomUUID().toString()
      options.isAttachViewHierarchy = true
      options.isEnableSystemEventBreadcrumbs = false
      options.isEnableNetworkEventBreadcrumbs = false
      options.isEnableAppComponentBreadcrumbs = false
      options.addIgnoredExceptionForType(JavascriptException::class.java)
      options.setBeforeSend { event, _ ->
        event.user = null
        event.contexts.device?.id = null
        event
      }
    }`;
    if (contents.includes(start)) return mod;
    if (language !== 'kt' || !contents.includes(FIRST_LINE)) {
      throw new Error('MainApplication has changed its form: error reporting finds no place to start');
    }
    mod.modResults.contents = AndroidConfig.CodeMod.addImports(
      contents.replace(FIRST_LINE, () => start),
      [
        'com.facebook.react.common.JavascriptException',
        'io.sentry.android.core.SentryAndroid',
        'java.util.UUID',
      ],
      false,
    );
    return mod;
  });
};

function kotlinText(value: string): string {
  return JSON.stringify(value).replaceAll('$', '\\$');
}
