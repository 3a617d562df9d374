/** What other subsystems open of the stock. */
export { CategoryModal } from './CategoryModal';
