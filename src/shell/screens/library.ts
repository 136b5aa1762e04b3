export { MyListTabRoute } from '../../library/MyListTabRoute';
