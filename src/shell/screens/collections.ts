export { CollectionEditorRoute } from '../../collections/collectionRoutes';
