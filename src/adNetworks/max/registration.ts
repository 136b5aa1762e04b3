import { hasNativeModule } from '../../device/optionalModules';
import { registerMaxMediator } from '../mediatorRegistry';
import { allMaxUnits, maxSdkKey } from './settings';

// The gate asks for it once, while it loads; whether MAX is used, the backend says.
registerMaxMediator({
  app: 'lumora',
  available: () => maxSdkKey() !== null && allMaxUnits().length > 0 && hasNativeModule('AppLovinMAX'),
  loadProvider: async () => (await import('./MaxSdkProvider')).MaxSdkProvider,
  loadPipeline: () => import('./pipeline'),
});
