/*
 * Serves MyCollectionsRoute from the same 'collections' group as the collection editor.
 */
import { laterScreen } from '../../../../../shell/laterScreen';

export default laterScreen('collections', ({ MyCollectionsRoute }) => MyCollectionsRoute);
