// The order matters: what fails while the app starts is kept first, then reported; the screens come last.
import './src/core/monotonicNow';
import './src/core/reporting/earlyFatal';
import './src/core/logger';
import './src/core/reporting/startErrorTracking';
import './src/core/app/registerIdentity';
import './src/device/textScale';
import './src/navigation/routeMatching';
import './src/navigation/launchAddress';
import './src/shell/askForHome';
import './src/navigation/linkMoves';
import './src/navigation/systemMoves';
import 'expo-router/entry';
