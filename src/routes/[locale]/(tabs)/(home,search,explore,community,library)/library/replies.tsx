/*
 * Serves MyRepliesRoute under the library address, in each of the five tabs.
 */
import { laterScreen } from '../../../../../shell/laterScreen';

export default laterScreen('library', ({ MyRepliesRoute }) => MyRepliesRoute);
