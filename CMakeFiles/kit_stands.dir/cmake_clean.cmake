file(REMOVE_RECURSE
  "CMakeFiles/kit_stands.dir/tools/cmake/stands.cpp.o"
  "CMakeFiles/kit_stands.dir/tools/cmake/stands.cpp.o.d"
  "kit_stands"
  "kit_stands.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/kit_stands.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
