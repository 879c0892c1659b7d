const {relative} = require('node:path');

/** Makes an imported picture return its file path, as in the preset for view tests. */
module.exports = {
  process: (_, file, {config}) => ({
    code: `module.exports = ${JSON.stringify({testUri: relative(config.rootDir, file)})};`,
  }),
};
