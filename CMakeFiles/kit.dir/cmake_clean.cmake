file(REMOVE_RECURSE
  "CMakeFiles/kit.dir/src/kit/Adverts.cpp.o"
  "CMakeFiles/kit.dir/src/kit/Adverts.cpp.o.d"
  "CMakeFiles/kit.dir/src/kit/Files.cpp.o"
  "CMakeFiles/kit.dir/src/kit/Files.cpp.o.d"
  "CMakeFiles/kit.dir/src/kit/Kit.cpp.o"
  "CMakeFiles/kit.dir/src/kit/Kit.cpp.o.d"
  "CMakeFiles/kit.dir/src/kit/Notifications.cpp.o"
  "CMakeFiles/kit.dir/src/kit/Notifications.cpp.o.d"
  "CMakeFiles/kit.dir/src/kit/Publisher.cpp.o"
  "CMakeFiles/kit.dir/src/kit/Publisher.cpp.o.d"
  "CMakeFiles/kit.dir/src/kit/Store.cpp.o"
  "CMakeFiles/kit.dir/src/kit/Store.cpp.o.d"
  "CMakeFiles/kit.dir/src/kit/Texts.cpp.o"
  "CMakeFiles/kit.dir/src/kit/Texts.cpp.o.d"
  "libkit.a"
  "libkit.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/kit.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
