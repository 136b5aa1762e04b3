import { RecordRoute } from '../../../../../../catalogue/record/RecordRoute';

export default function SeasonRoute() {
  return <RecordRoute kind="season" />;
}
