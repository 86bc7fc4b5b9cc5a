file(REMOVE_RECURSE
  "CMakeFiles/features_stands.dir/tools/cmake/stands.cpp.o"
  "CMakeFiles/features_stands.dir/tools/cmake/stands.cpp.o.d"
  "features_stands"
  "features_stands.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/features_stands.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
