export { MyListTabRoute as default } from '../../../../library/MyListTabRoute';
