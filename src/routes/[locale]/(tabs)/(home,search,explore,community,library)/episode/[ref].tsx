/*
 * Serves an episode's address with the shared title screen, told its kind.
 */
import { TitleRoute } from '../../../../../shell/titleRoute';

export default function EpisodeRecordRoute() {
  return <TitleRoute kind="episode" />;
}
