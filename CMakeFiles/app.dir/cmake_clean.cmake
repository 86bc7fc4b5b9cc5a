file(REMOVE_RECURSE
  "CMakeFiles/app.dir/src/app/Boot.cpp.o"
  "CMakeFiles/app.dir/src/app/Boot.cpp.o.d"
  "CMakeFiles/app.dir/src/app/CheckCode.cpp.o"
  "CMakeFiles/app.dir/src/app/CheckCode.cpp.o.d"
  "CMakeFiles/app.dir/src/app/CheckHotels.cpp.o"
  "CMakeFiles/app.dir/src/app/CheckHotels.cpp.o.d"
  "CMakeFiles/app.dir/src/app/CheckRooms.cpp.o"
  "CMakeFiles/app.dir/src/app/CheckRooms.cpp.o.d"
  "CMakeFiles/app.dir/src/app/GameTypes.cpp.o"
  "CMakeFiles/app.dir/src/app/GameTypes.cpp.o.d"
  "libapp.a"
  "libapp.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/app.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
