file(REMOVE_RECURSE
  "CMakeFiles/floors_check"
)

# Per-language clean rules from dependency scanning.
foreach(lang )
  include(CMakeFiles/floors_check.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
