file(REMOVE_RECURSE
  "libeconomy.a"
)
