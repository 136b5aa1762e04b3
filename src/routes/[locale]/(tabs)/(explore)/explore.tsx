import { laterScreen } from '../../../../shell/laterScreen';

export default laterScreen(({ CatalogExploreRoute }) => CatalogExploreRoute);
