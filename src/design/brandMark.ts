import type { ImageSourcePropType } from 'react-native';

/** The app's mark as top bars show it. */
export const BRAND_MARK: ImageSourcePropType = require('../../assets/images/brand-mark.png');
