/** The system draws the ripple and tells its screen reader each state. */
export { Pressable as PlatformPressable } from 'react-native';
