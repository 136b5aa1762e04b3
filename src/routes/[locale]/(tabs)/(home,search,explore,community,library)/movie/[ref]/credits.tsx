/*
 * Serves a movie's credits with the screen that series use too.
 */
import { TitleCreditsRoute } from '../../../../../../shell/titleRoute';

export default function MovieCreditsRoute() {
  return <TitleCreditsRoute kind="movie" />;
}
