// The phones' project of the app, as iPhones resolve it. What is to be said says `playMany` itself.
process.env.SUITE = 'phones';
const {projects} = require('../../jest.config');

const rootDir = `${__dirname}/../..`;
const phone = projects.find(({displayName}) => displayName === 'ios');
module.exports = {
  rootDir,
  forceExit: true,
  projects: [{...phone, rootDir, testMatch: ['<rootDir>/tests/lives/*.test.tsx']}],
};
