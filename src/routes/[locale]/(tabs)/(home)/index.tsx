export { HomeScreenRoute as default } from '../../../../home/HomeScreenRoute';
