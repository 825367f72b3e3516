import { describePart } from './describe-part';

describePart('stock');
