export {
  CollectionEditorRoute,
  CollectionsBrowseRoute,
  CollectionsIdRoute,
  CollectionSuggestionsRoute,
} from '../../collections/collectionRoutes';
export { AddToCollectionSheet } from '../../collections/addTo/AddToCollectionSheet';
