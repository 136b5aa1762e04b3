import './src/navigation/browserLinks';

import 'expo-router/entry';
