file(REMOVE_RECURSE
  "libkit.a"
)
