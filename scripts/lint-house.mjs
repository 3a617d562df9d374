/**
 * The linter's rule for who may import whom. ARCHITECTURE.md explains the order; this holds it.
 */
import path from 'node:path';

const GROUND = ['core', 'store', 'api', 'platform', 'navigation', 'assets'];
/**
 * Maps each folder of src to those it may import from. A folder without an entry here may import
 * from none.
 */
const MAY_IMPORT = {
  core: GROUND,
  store: GROUND,
  api: GROUND,
  platform: GROUND,
  navigation: GROUND,
  components: ['components', ...GROUND],
  screens: ['screens', 'components', ...GROUND],
  app: ['app', 'screens', 'components', ...GROUND],
};

/** Libraries that are no service of the phone, though their names look like one. */
const DRAWING =
  /^(expo-(asset|font|image|linear-gradient|splash-screen|status-bar)|react-native-(paper|paper-dates|qrcode-svg|safe-area-context|screens|svg|web))$/;
/**
 * The hyphen matters: expo and react-native themselves do not match, so any folder may import
 * them.
 */
const DEVICE = /^(expo-|react-native-|@sentry\/|sp-react-native-)/;

/** What the floors of the practice back end must not know of. Its other files are the ground, and what builds on all. */
const ABOVE = {
  tables: ['trade', 'pages', 'reports', 'areas'],
  trade: ['pages', 'reports', 'areas'],
  pages: ['areas'],
  reports: ['areas'],
};

/**
 * The separator at the end keeps a neighbour such as src-old from passing as src.
 */
const src = path.join(import.meta.dirname, '..', 'src') + path.sep;
const backend = path.join(import.meta.dirname, '..', 'backend') + path.sep;
const isTest = (file) => /\.test\.tsx?$/.test(file);

function problemInBackend(importer, name) {
  // From backend/tables/a.ts, "../trade/b.ts" gives the floor tables and the target trade, which
  // is reported. A file directly in backend has its own name as floor, finds no entry and is free.
  const [floor] = importer.slice(backend.length).split(path.sep);
  const [target] = path.resolve(path.dirname(importer), name).slice(backend.length).split(path.sep);
  return ABOVE[floor]?.includes(target) ? `backend/${floor} must not import from backend/${target}.` : null;
}

function problemOf(importer, name) {
  const place = importer.slice(src.length).split(path.sep);
  const room = place[0];

  if (!name.startsWith('.') && !name.startsWith('@/')) {
    const [scope, rest] = name.split('/');
    const library = scope.startsWith('@') ? `${scope}/${rest}` : scope;
    return room !== 'platform' && !isTest(importer) && DEVICE.test(library) && !DRAWING.test(library)
      ? 'Only src/platform imports the libraries of the phone: add a service there.'
      : null;
  }

  // "@/" stands for src, so "@/store/addSale" becomes src/store/addSale.
  const file = name.startsWith('.') ? path.resolve(path.dirname(importer), name) : src + name.slice(2);
  if (!file.startsWith(src)) {
    return isTest(importer) ? null : 'The application imports nothing from outside src.';
  }
  const target = file.slice(src.length).split(path.sep);
  if (!MAY_IMPORT[room]?.includes(target[0])) return `src/${room} must not import from src/${target[0]}.`;
  // From another screen's folder "@/screens/sale" has two parts and passes, while
  // "@/screens/sale/Form" has three and is reported. Within its own folder a screen imports
  // freely.
  if (room === 'screens' && target[0] === 'screens' && target[1] !== place[1] && target.length > 2) {
    return `Import only what src/screens/${target[1]}/index offers, or move the shared part to src/components.`;
  }
  return null;
}

const imports = {
  create(context) {
    const importer = context.filename;
    // The importer's place picks the check; files outside both folders get no visitors at all.
    const find = [
      [src, problemOf],
      [backend, problemInBackend],
    ].find(([place]) => importer.startsWith(place))?.[1];
    if (!find) return {};
    const check = ({ source }) => {
      // An export without "from" has no source, and an import() of a computed name has no string:
      // both are passed over.
      const message = typeof source?.value === 'string' && find(importer, source.value);
      if (message) context.report({ node: source, message });
    };
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    };
  },
};

export default { meta: { name: 'house' }, rules: { imports } };
