file(REMOVE_RECURSE
  "libdesktop.a"
)
