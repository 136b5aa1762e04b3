import { RecordRoute } from '../../../../../catalogue/record/RecordRoute';

export default function EpisodeRoute() {
  return <RecordRoute kind="episode" />;
}
