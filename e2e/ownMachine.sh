#!/bin/sh
# Runs Node with a network and processes of its own, as root or as any user who may.
if [ "$(id -u)" != 0 ]; then
  as_root=--map-root-user
  # Only root starts a network, but for root CUPS refuses to run its own backend.
  as_user="unshare --user --map-user=$(id -u) --map-group=$(id -g)"
fi
exec unshare $as_root --net --pid --fork --kill-child --mount-proc \
  sh -c "ip link set lo up && exec $as_user node \"\$@\"" sh "$@"
