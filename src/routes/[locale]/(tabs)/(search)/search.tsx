import { laterScreen } from '../../../../shell/laterScreen';

export default laterScreen(({ CatalogSearchRoute }) => CatalogSearchRoute);
