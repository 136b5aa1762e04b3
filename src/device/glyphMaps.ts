import ion from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/Ionicons.json';
import material from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/MaterialIcons.json';

type Glyphs = Readonly<Record<string, number>>;

/** Each icon font's glyphs by their published names. */
export const materialGlyphs: Glyphs = material;
export const ionGlyphs: Glyphs = ion;
