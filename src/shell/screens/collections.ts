export { CollectionEditorRoute } from '../../collections/collectionRoutes';
export { AddToCollectionSheet } from '../../collections/addTo/AddToCollectionSheet';
