/*
 * Serves the explore tab's first screen, CatalogExploreRoute, through laterScreen.
 */
import { laterScreen } from '../../../../shell/laterScreen';

export default laterScreen('explore', ({ CatalogExploreRoute }) => CatalogExploreRoute);
