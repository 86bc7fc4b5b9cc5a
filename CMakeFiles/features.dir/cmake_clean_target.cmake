file(REMOVE_RECURSE
  "libfeatures.a"
)
