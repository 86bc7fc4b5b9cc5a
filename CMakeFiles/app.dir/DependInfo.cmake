
# Consider dependencies only in project.
set(CMAKE_DEPENDS_IN_PROJECT_ONLY OFF)

# The set of languages for which implicit dependencies are needed:
set(CMAKE_DEPENDS_LANGUAGES
  )

# The set of dependency files which are needed:
set(CMAKE_DEPENDS_DEPENDENCY_FILES
  "/work/main/src/app/Boot.cpp" "CMakeFiles/app.dir/src/app/Boot.cpp.o" "gcc" "CMakeFiles/app.dir/src/app/Boot.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/app.dir/src/app/Boot.cpp.o" "gcc" "CMakeFiles/app.dir/src/app/Boot.cpp.o.d"
  "/work/main/src/app/CheckCode.cpp" "CMakeFiles/app.dir/src/app/CheckCode.cpp.o" "gcc" "CMakeFiles/app.dir/src/app/CheckCode.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/app.dir/src/app/CheckCode.cpp.o" "gcc" "CMakeFiles/app.dir/src/app/CheckCode.cpp.o.d"
  "/work/main/src/app/CheckHotels.cpp" "CMakeFiles/app.dir/src/app/CheckHotels.cpp.o" "gcc" "CMakeFiles/app.dir/src/app/CheckHotels.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/app.dir/src/app/CheckHotels.cpp.o" "gcc" "CMakeFiles/app.dir/src/app/CheckHotels.cpp.o.d"
  "/work/main/src/app/CheckRooms.cpp" "CMakeFiles/app.dir/src/app/CheckRooms.cpp.o" "gcc" "CMakeFiles/app.dir/src/app/CheckRooms.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/app.dir/src/app/CheckRooms.cpp.o" "gcc" "CMakeFiles/app.dir/src/app/CheckRooms.cpp.o.d"
  "/work/main/src/app/GameTypes.cpp" "CMakeFiles/app.dir/src/app/GameTypes.cpp.o" "gcc" "CMakeFiles/app.dir/src/app/GameTypes.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/app.dir/src/app/GameTypes.cpp.o" "gcc" "CMakeFiles/app.dir/src/app/GameTypes.cpp.o.d"
  )

# Targets to which this target links.
set(CMAKE_TARGET_LINKED_INFO_FILES
  "/work/main/CMakeFiles/features.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/hotel.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/economy.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/ui.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/core.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/kit.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/engine.dir/DependInfo.cmake"
  )

# Fortran module output directory.
set(CMAKE_Fortran_TARGET_MODULE_DIR "")
