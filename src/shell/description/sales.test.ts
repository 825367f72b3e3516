import { describePart } from './describe-part';

describePart('sales');
