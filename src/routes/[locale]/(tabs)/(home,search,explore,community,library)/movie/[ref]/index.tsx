import { TitleRoute } from '../../../../../../shell/titleRoute';

export default function MovieRoute() {
  return <TitleRoute kind="movie" />;
}
