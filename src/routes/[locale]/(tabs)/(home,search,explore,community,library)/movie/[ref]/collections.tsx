export { TitleCollectionsRoute as default } from '../../../../../../catalogue/record/RecordRoute';
