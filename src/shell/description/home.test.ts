import { describePart } from './describe-part';

describePart('home');
