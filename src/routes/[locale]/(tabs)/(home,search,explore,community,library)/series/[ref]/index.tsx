/*
 * Serves a series' address with the shared title screen, told its kind.
 */
import { TitleRoute } from '../../../../../../shell/titleRoute';

export default function SeriesRecordRoute() {
  return <TitleRoute kind="series" />;
}
