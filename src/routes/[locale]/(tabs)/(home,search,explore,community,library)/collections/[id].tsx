/*
 * Shows one collection by its id, in whichever of the five tabs opened it.
 */
import { laterScreen } from '../../../../../shell/laterScreen';

export default laterScreen('collections', ({ CollectionsIdRoute }) => CollectionsIdRoute);
