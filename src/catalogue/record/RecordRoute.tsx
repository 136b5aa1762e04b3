import { BRAND_MARK } from '../../design/brandMark';
import {
  CatalogCreditsRoute,
  CatalogPersonRoute,
  CatalogTitleCollectionsRoute,
  RefRoute,
} from '../routeWrappers';
import type { TitlePageKind } from './recordLoader';
import { CatalogRecordScreen } from './TitleRecordScreen';

export function RecordRoute({ kind }: { kind: TitlePageKind }) {
  return (
    <RefRoute
      logo={BRAND_MARK}
      render={({ locale, ref, topInset, onScroll }) => (
        <CatalogRecordScreen
          kind={kind}
          locale={locale}
          recordRef={ref}
          topInset={topInset}
          onScroll={onScroll}
        />
      )}
    />
  );
}

export function CreditsRoute({ kind }: { kind: 'movie' | 'series' }) {
  return <CatalogCreditsRoute logo={BRAND_MARK} kind={kind} />;
}

export function TitleCollectionsRoute() {
  return <CatalogTitleCollectionsRoute logo={BRAND_MARK} />;
}

export function PersonRoute() {
  return <CatalogPersonRoute logo={BRAND_MARK} />;
}
