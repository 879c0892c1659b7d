/**
 * Replaces `import()`, which Jest can't run, with `require`. This is what happens on a phone too,
 * because the app's bundle already contains the module.
 */
module.exports = ({template}) => ({
  visitor: {
    Import({parentPath: call}) {
      const [path] = call.node.arguments;
      call.replaceWith(template.expression.ast`Promise.resolve().then(() => require(${path}))`);
    },
  },
});
