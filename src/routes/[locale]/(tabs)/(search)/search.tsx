/*
 * Serves the search tab's first screen from the 'explore' group.
 */
import { laterScreen } from '../../../../shell/laterScreen';

export default laterScreen('explore', ({ CatalogSearchRoute }) => CatalogSearchRoute);
