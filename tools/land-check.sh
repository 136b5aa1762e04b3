#!/usr/bin/env bash
# What must hold before work lands on main; quick, because it runs each time.
set -u
cd "$(dirname "${BASH_SOURCE[0]}")/.." || exit 1

npx tsc --noEmit || { echo "→ types fail"; exit 1; }
node tools/floors.mjs || { echo "→ imports break the floors (see the lines above)"; exit 1; }

mapfile -t changed < <(git diff --name-only --diff-filter=d main...HEAD -- '*.ts' '*.tsx' '*.js' '*.mjs')
[ ${#changed[@]} -eq 0 ] && exit 0
npx eslint --max-warnings 0 --no-warn-ignored --cache --cache-location .cache/eslint/ "${changed[@]}" || { echo "→ lint fails in files that this work changes"; exit 1; }
