import { TitleRoute } from '../../../../../shell/titleRoute';

export default function EpisodeRoute() {
  return <TitleRoute kind="episode" />;
}
