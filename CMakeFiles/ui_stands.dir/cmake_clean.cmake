file(REMOVE_RECURSE
  "CMakeFiles/ui_stands.dir/tools/cmake/stands.cpp.o"
  "CMakeFiles/ui_stands.dir/tools/cmake/stands.cpp.o.d"
  "ui_stands"
  "ui_stands.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/ui_stands.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
