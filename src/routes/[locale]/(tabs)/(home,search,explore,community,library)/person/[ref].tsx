import { BRAND_MARK } from '../../../../../design/brandMark';
import { CatalogPersonRoute } from '../../../../../explore/routeWrappers';

export default function PersonRoute() {
  return <CatalogPersonRoute logo={BRAND_MARK} />;
}
