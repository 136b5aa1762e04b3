/*
 * Serves the editor of the collection whose id is in the address.
 */
import { laterScreen } from '../../../../../../../shell/laterScreen';

export default laterScreen('collections', ({ CollectionEditorRoute }) => CollectionEditorRoute);
