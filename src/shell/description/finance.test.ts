import { describePart } from './describe-part';

describePart('finance');
