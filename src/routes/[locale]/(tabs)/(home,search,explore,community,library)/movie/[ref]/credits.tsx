import { CreditsRoute } from '../../../../../../catalogue/record/RecordRoute';

export default function MovieCreditsRoute() {
  return <CreditsRoute kind="movie" />;
}
