const minify = require('metro-minify-terser');

const FIRST = 'etnriaoscludfpmhgvybwkxjqzETNRIAOSCLUDFPMHGVYBWKXJQZ_$';
const FURTHER = `${FIRST}0123456789`;

/**
 * Gives variables the same short names in the same order in every module, those of the bundler's wrapper included: what
 * repeats itself compresses better.
 */
module.exports = (options) => {
  const mangle = { ...options.config.mangle, nth_identifier: { get: shortName } };
  return minify({ ...options, reserved: [], config: { ...options.config, mangle } });
};

function shortName(index) {
  let name = FIRST[index % FIRST.length];
  for (let rest = Math.floor(index / FIRST.length); rest > 0; rest = Math.floor(rest / FURTHER.length)) {
    rest -= 1;
    name += FURTHER[rest % FURTHER.length];
  }
  return name;
}
