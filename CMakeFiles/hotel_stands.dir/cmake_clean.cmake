file(REMOVE_RECURSE
  "CMakeFiles/hotel_stands.dir/tools/cmake/stands.cpp.o"
  "CMakeFiles/hotel_stands.dir/tools/cmake/stands.cpp.o.d"
  "hotel_stands"
  "hotel_stands.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/hotel_stands.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
