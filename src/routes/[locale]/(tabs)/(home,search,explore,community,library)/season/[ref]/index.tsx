import { TitleRoute } from '../../../../../../shell/titleRoute';

export default function SeasonRoute() {
  return <TitleRoute kind="season" />;
}
