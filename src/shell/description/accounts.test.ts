import { describePart } from './describe-part';

describePart('accounts');
