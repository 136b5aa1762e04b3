export {
  CollectionEditorRoute,
  CollectionsBrowseRoute,
  CollectionsIdRoute,
  CollectionSuggestionsRoute,
  MyCollectionsRoute,
} from '../../collections/collectionRoutes';
export { AddToCollectionSheet } from '../../collections/addTo/AddToCollectionSheet';
