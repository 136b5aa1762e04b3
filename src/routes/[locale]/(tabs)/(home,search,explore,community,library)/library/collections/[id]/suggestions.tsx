/*
 * Serves the suggestions screen of the collection named in the address.
 */
import { laterScreen } from '../../../../../../../shell/laterScreen';

export default laterScreen('collections', ({ CollectionSuggestionsRoute }) => CollectionSuggestionsRoute);
