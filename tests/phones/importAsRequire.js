/** Jest can't run `import()`. On a phone, too, it only runs a module that is there already. */
module.exports = ({template}) => ({
  visitor: {
    Import({parentPath: call}) {
      const [path] = call.node.arguments;
      call.replaceWith(template.expression.ast`Promise.resolve().then(() => require(${path}))`);
    },
  },
});
