#!/bin/sh
# Runs Node with a network and processes of its own, as root or as any user who may.
[ "$(id -u)" = 0 ] || user=--map-root-user
exec unshare $user --net --pid --fork --kill-child --mount-proc \
  sh -c 'ip link set lo up && exec node "$@"' sh "$@"
