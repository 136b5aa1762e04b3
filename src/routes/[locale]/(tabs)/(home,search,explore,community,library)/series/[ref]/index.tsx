import { RecordRoute } from '../../../../../../catalogue/record/RecordRoute';

export default function SeriesRoute() {
  return <RecordRoute kind="series" />;
}
