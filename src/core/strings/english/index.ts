import { bills } from './bills';
import { dashboard } from './dashboard';
import { expense, template } from './expense';
import { more } from './more';
import { parties } from './parties';
import { stock } from './stock';
import { topLevel } from './topLevel';

export const english = { ...topLevel, stock, template, more, parties, bills, dashboard, expense };
