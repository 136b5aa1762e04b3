import { TitleRoute } from '../../../../../../shell/titleRoute';

export default function SeriesRoute() {
  return <TitleRoute kind="series" />;
}
