const {relative} = require('node:path');

/** Stands in for the bundler, as the view tests' preset does: a picture is known by its file. */
module.exports = {
  process: (_, file, {config}) => ({
    code: `module.exports = ${JSON.stringify({testUri: relative(config.rootDir, file)})};`,
  }),
};
