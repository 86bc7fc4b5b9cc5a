file(REMOVE_RECURSE
  "CMakeFiles/app_stands.dir/tools/cmake/stands.cpp.o"
  "CMakeFiles/app_stands.dir/tools/cmake/stands.cpp.o.d"
  "app_stands"
  "app_stands.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/app_stands.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
