/** Jest's runtime knows no `import()`: in tests it becomes a `require` that answers later, as the real one does. */
module.exports = ({ template }) => {
  const lateRequire = template.expression('Promise.resolve().then(() => require(SOURCE))');
  return {
    visitor: {
      Import(path) {
        const call = path.parentPath;
        call.replaceWith(lateRequire({ SOURCE: call.node.arguments[0] }));
      },
    },
  };
};
