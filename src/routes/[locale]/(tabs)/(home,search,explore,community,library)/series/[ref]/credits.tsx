import { BRAND_MARK } from '../../../../../../design/brandMark';
import { CatalogCreditsRoute } from '../../../../../../explore/routeWrappers';

export default function SeriesCreditsRoute() {
  return <CatalogCreditsRoute logo={BRAND_MARK} kind="series" />;
}
