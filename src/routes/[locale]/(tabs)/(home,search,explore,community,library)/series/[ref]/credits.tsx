/*
 * Serves a series' credits with the screen that movies use too.
 */
import { TitleCreditsRoute } from '../../../../../../shell/titleRoute';

export default function SeriesCreditsRoute() {
  return <TitleCreditsRoute kind="series" />;
}
