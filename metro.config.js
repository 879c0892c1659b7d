const {readFileSync} = require('node:fs');
const {parseEnv} = require('node:util');
const {getDefaultConfig} = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The build's settings are written into the script, so a script made with others is of no use.
const names = Object.keys(parseEnv(readFileSync('.env.example', 'utf8')));
config.cacheVersion = JSON.stringify(names.map(name => process.env[name]));

config.resolver.assetExts.push('riv');

// A module runs when something of it is first used: the first screen needs few of them.
config.transformer.getTransformOptions = async () => ({
  transform: {experimentalImportSupport: true, inlineRequires: true},
});

module.exports = config;
