const { withDangerousMod } = require('expo/config-plugins');

/** No Android project is made with packages that npm has left unmended. */
module.exports = (config) =>
  withDangerousMod(config, [
    'android',
    async (result) => {
      await import('../scripts/mendPackages.mjs');
      return result;
    },
  ]);
