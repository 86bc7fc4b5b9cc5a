file(REMOVE_RECURSE
  "CMakeFiles/economy_stands.dir/tools/cmake/stands.cpp.o"
  "CMakeFiles/economy_stands.dir/tools/cmake/stands.cpp.o.d"
  "economy_stands"
  "economy_stands.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/economy_stands.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
