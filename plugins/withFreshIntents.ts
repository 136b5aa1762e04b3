import { AndroidConfig, type ConfigPlugin, withMainActivity } from 'expo/config-plugins';

const CLASS = 'class MainActivity : ReactActivity() {\n';
const CREATION = '    super.onCreate(null)\n';

const OPENED = `  /** What opened the app counts once: the link of this intent was followed. */
  private val forgetIntent: () -> Unit = { setIntent(Intent(Intent.ACTION_MAIN)) }

  override fun onNewIntent(intent: Intent) {
    // The script asks for a link when it starts; one that runs already hears of it.
    setIntent(intent)
    super.onNewIntent(intent)
    // Until the app has loaded, a pressed notification is told to nobody.
    if (reactDelegate == null) ExpoNotificationLifecycleListener().onNewIntent(intent)
  }

  override fun onDestroy() {
    reactHost?.removeBeforeDestroyListener(forgetIntent)
    super.onDestroy()
  }

`;

const CREATED = `    // Made anew, or opened from the list of recent apps, the activity gets the intent of its first start again.
    val fromHistory = (intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (savedInstanceState != null || fromHistory) forgetIntent()
${CREATION}    // The script that starts after a reload would follow the link once more.
    reactHost?.addBeforeDestroyListener(forgetIntent)
`;

/**
 * Links and pressed notifications reach the app also after Android ended it in the background, and each of them once.
 * As generated, an activity that is made anew tells of the intent that it was first started with, and loses the one that
 * it was made anew for.
 */
export const withFreshIntents: ConfigPlugin = (config) =>
  withMainActivity(config, (mod) => {
    const { contents, language } = mod.modResults;
    if (contents.includes(OPENED)) return mod;
    if (language !== 'kt' || !contents.includes(CLASS) || !contents.includes(CREATION)) {
      throw new Error('MainActivity has changed its form: links that open the app would get lost');
    }
    mod.modResults.contents = AndroidConfig.CodeMod.addImports(
      contents.replace(CLASS, () => CLASS + OPENED).replace(CREATION, () => CREATED),
      [
        'android.content.Intent',
        'expo.modules.notifications.service.delegates.ExpoNotificationLifecycleListener',
      ],
      false,
    );
    return mod;
  });
