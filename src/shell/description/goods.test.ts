import { describePart } from './describe-part';

describePart('goods');
