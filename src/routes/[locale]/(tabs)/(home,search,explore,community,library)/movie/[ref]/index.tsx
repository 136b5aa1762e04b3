import { RecordRoute } from '../../../../../../catalogue/record/RecordRoute';

export default function MovieRoute() {
  return <RecordRoute kind="movie" />;
}
