file(REMOVE_RECURSE
  "libui.a"
)
