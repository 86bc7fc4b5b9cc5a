
# Consider dependencies only in project.
set(CMAKE_DEPENDS_IN_PROJECT_ONLY OFF)

# The set of languages for which implicit dependencies are needed:
set(CMAKE_DEPENDS_LANGUAGES
  )

# The set of dependency files which are needed:
set(CMAKE_DEPENDS_DEPENDENCY_FILES
  "/work/main/src/kit/Adverts.cpp" "CMakeFiles/kit.dir/src/kit/Adverts.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Adverts.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/kit.dir/src/kit/Adverts.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Adverts.cpp.o.d"
  "/work/main/src/kit/Files.cpp" "CMakeFiles/kit.dir/src/kit/Files.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Files.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/kit.dir/src/kit/Files.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Files.cpp.o.d"
  "/work/main/src/kit/Kit.cpp" "CMakeFiles/kit.dir/src/kit/Kit.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Kit.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/kit.dir/src/kit/Kit.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Kit.cpp.o.d"
  "/work/main/src/kit/Notifications.cpp" "CMakeFiles/kit.dir/src/kit/Notifications.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Notifications.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/kit.dir/src/kit/Notifications.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Notifications.cpp.o.d"
  "/work/main/src/kit/Publisher.cpp" "CMakeFiles/kit.dir/src/kit/Publisher.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Publisher.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/kit.dir/src/kit/Publisher.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Publisher.cpp.o.d"
  "/work/main/src/kit/Store.cpp" "CMakeFiles/kit.dir/src/kit/Store.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Store.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/kit.dir/src/kit/Store.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Store.cpp.o.d"
  "/work/main/src/kit/Texts.cpp" "CMakeFiles/kit.dir/src/kit/Texts.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Texts.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/kit.dir/src/kit/Texts.cpp.o" "gcc" "CMakeFiles/kit.dir/src/kit/Texts.cpp.o.d"
  )

# Targets to which this target links.
set(CMAKE_TARGET_LINKED_INFO_FILES
  "/work/main/CMakeFiles/engine.dir/DependInfo.cmake"
  )

# Fortran module output directory.
set(CMAKE_Fortran_TARGET_MODULE_DIR "")
