#!/bin/sh
# Makes every model of the game anew and puts it into content/ (five minutes on 8 cores). The game never needs this.
# Needs Debian's blender (3.4), python3-numpy, python3-pil, nodejs and npm.   make.sh [cats|buildings|nature|board|summon]
set -e
cd "$(dirname "$0")"
mkdir -p ../content/models ../content/textures ../content/scenes
# Makes the models named on standard input, with six Blender processes that take a few names at a time.
share() { xargs -n "$2" -P 6 sh -c 'script=$0; blender -b --python-exit-code 1 --python "blender/$script.py" -- "$@" 2>&1 | grep -E "MODEL|SCATTER|CLIPS|Error"' "$1"; }
names() { blender -b --python "blender/$1.py" -- names 2>/dev/null | sed -n 's/^NAME //p'; }
for kind in ${1:-cats buildings nature board summon}; do names "$kind" | share "$kind" 3; done
levels/make
