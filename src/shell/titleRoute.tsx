import type { TitlePageKind } from '../catalogue/record/recordLoader';
import { LoadingPage } from '../catalogue/record/skeleton/LoadingPage';
import { ScreenRoute } from '../chrome/screen/ScreenRoute';
import { BRAND_MARK } from '../design/brandMark';
import { RECORD_TARGET } from '../handoff/pressGuard';
import { laterScreen } from './laterScreen';

export const TitleRoute = laterScreen('titles', ({ RecordRoute }) => RecordRoute, TitleGhost);
export const TitleCreditsRoute = laterScreen('titles', ({ CreditsRoute }) => CreditsRoute);

/** What is pressed most stands at once, in the places of its sections. */
function TitleGhost({ kind }: { kind: TitlePageKind }) {
  return (
    <ScreenRoute
      logo={BRAND_MARK}
      render={({ topInset }) => <LoadingPage kind={kind} target={RECORD_TARGET} topInset={topInset} />}
    />
  );
}
