import { RefRoute } from '../../explore/routeWrappers';
import type { TitlePageKind } from '../recordLoader';
import { CatalogRecordScreen } from './TitleRecordScreen';

export function RecordRoute({ kind }: { kind: TitlePageKind }) {
  return (
    <RefRoute
      logo={require('../../../assets/images/brand-mark.png')}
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
