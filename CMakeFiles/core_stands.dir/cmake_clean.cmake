file(REMOVE_RECURSE
  "CMakeFiles/core_stands.dir/tools/cmake/stands.cpp.o"
  "CMakeFiles/core_stands.dir/tools/cmake/stands.cpp.o.d"
  "core_stands"
  "core_stands.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/core_stands.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
