import { english } from './english';
import { hindi } from './hindi';

/** The language tables, by the only names that the language switch accepts. */
export const ovLanguages = { english: 'english', hindi: 'hindi' } as const;

type Language = keyof typeof ovLanguages;

/** The texts of `Table`; those that only `Other` has may be absent. */
type Texts<Table, Other> = {
  [Key in keyof Table]: Table[Key] extends string ? string : Texts<Table[Key], Key extends keyof Other ? Other[Key] : unknown>;
} & { [Key in Exclude<keyof Other, keyof Table>]?: string };

const tables: Record<Language, object> = { english, hindi };
let inForce: Language = 'english';

/** The root calls this on every render, so it costs nothing while the language stays. */
function setLanguage(name: Language) {
  if (name === inForce || !(name in tables)) return;
  for (const member of Object.keys(tables[inForce])) Reflect.deleteProperty(ovStrings, member);
  Object.assign(ovStrings, tables[name]);
  inForce = name;
}

/**
 * The application's short texts. Read them while drawing (`ovStrings.parties.are_you_sure`), not
 * into a constant of a module, which would keep the old language.
 */
export const ovStrings: Texts<typeof english, typeof hindi> & {
  setLanguage: typeof setLanguage;
} = { ...english, setLanguage };
