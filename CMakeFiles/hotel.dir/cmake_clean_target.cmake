file(REMOVE_RECURSE
  "libhotel.a"
)
