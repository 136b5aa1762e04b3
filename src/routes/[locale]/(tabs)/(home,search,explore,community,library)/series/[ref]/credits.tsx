import { CreditsRoute } from '../../../../../../catalogue/record/RecordRoute';

export default function SeriesCreditsRoute() {
  return <CreditsRoute kind="series" />;
}
