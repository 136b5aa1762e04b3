/*
 * Serves a movie's address with the shared title screen, told its kind.
 */
import { TitleRoute } from '../../../../../../shell/titleRoute';

export default function MovieRecordRoute() {
  return <TitleRoute kind="movie" />;
}
