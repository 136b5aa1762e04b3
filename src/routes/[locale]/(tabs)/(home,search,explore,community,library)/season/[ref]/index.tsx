/*
 * Serves a season's address with the shared title screen, told its kind.
 */
import { TitleRoute } from '../../../../../../shell/titleRoute';

export default function SeasonRecordRoute() {
  return <TitleRoute kind="season" />;
}
