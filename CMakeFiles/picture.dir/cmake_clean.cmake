file(REMOVE_RECURSE
  "CMakeFiles/picture.dir/src/app/picture/main.cpp.o"
  "CMakeFiles/picture.dir/src/app/picture/main.cpp.o.d"
  "picture"
  "picture.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/picture.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
