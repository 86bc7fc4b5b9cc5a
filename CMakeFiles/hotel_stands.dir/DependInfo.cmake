
# Consider dependencies only in project.
set(CMAKE_DEPENDS_IN_PROJECT_ONLY OFF)

# The set of languages for which implicit dependencies are needed:
set(CMAKE_DEPENDS_LANGUAGES
  )

# The set of dependency files which are needed:
set(CMAKE_DEPENDS_DEPENDENCY_FILES
  "/work/main/tools/cmake/stands.cpp" "CMakeFiles/hotel_stands.dir/tools/cmake/stands.cpp.o" "gcc" "CMakeFiles/hotel_stands.dir/tools/cmake/stands.cpp.o.d"
  )

# Targets to which this target links.
set(CMAKE_TARGET_LINKED_INFO_FILES
  "/work/main/CMakeFiles/hotel.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/economy.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/ui.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/core.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/kit.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/engine.dir/DependInfo.cmake"
  )

# Fortran module output directory.
set(CMAKE_Fortran_TARGET_MODULE_DIR "")
