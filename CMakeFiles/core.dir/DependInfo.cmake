
# Consider dependencies only in project.
set(CMAKE_DEPENDS_IN_PROJECT_ONLY OFF)

# The set of languages for which implicit dependencies are needed:
set(CMAKE_DEPENDS_LANGUAGES
  )

# The set of dependency files which are needed:
set(CMAKE_DEPENDS_DEPENDENCY_FILES
  "/work/main/src/core/CloudPlayerPrefs.cpp" "CMakeFiles/core.dir/src/core/CloudPlayerPrefs.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/CloudPlayerPrefs.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/CloudPlayerPrefs.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/CloudPlayerPrefs.cpp.o.d"
  "/work/main/src/core/Collections.cpp" "CMakeFiles/core.dir/src/core/Collections.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/Collections.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/Collections.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/Collections.cpp.o.d"
  "/work/main/src/core/Disposable.cpp" "CMakeFiles/core.dir/src/core/Disposable.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/Disposable.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/Disposable.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/Disposable.cpp.o.d"
  "/work/main/src/core/Disposers.cpp" "CMakeFiles/core.dir/src/core/Disposers.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/Disposers.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/Disposers.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/Disposers.cpp.o.d"
  "/work/main/src/core/Geometry.cpp" "CMakeFiles/core.dir/src/core/Geometry.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/Geometry.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/Geometry.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/Geometry.cpp.o.d"
  "/work/main/src/core/Installation.cpp" "CMakeFiles/core.dir/src/core/Installation.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/Installation.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/Installation.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/Installation.cpp.o.d"
  "/work/main/src/core/ItemDisabler.cpp" "CMakeFiles/core.dir/src/core/ItemDisabler.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/ItemDisabler.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/ItemDisabler.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/ItemDisabler.cpp.o.d"
  "/work/main/src/core/Layers.cpp" "CMakeFiles/core.dir/src/core/Layers.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/Layers.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/Layers.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/Layers.cpp.o.d"
  "/work/main/src/core/NetworkTimeData.cpp" "CMakeFiles/core.dir/src/core/NetworkTimeData.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/NetworkTimeData.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/NetworkTimeData.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/NetworkTimeData.cpp.o.d"
  "/work/main/src/core/NumberFormat.cpp" "CMakeFiles/core.dir/src/core/NumberFormat.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/NumberFormat.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/NumberFormat.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/NumberFormat.cpp.o.d"
  "/work/main/src/core/PrefsValues.cpp" "CMakeFiles/core.dir/src/core/PrefsValues.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/PrefsValues.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/PrefsValues.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/PrefsValues.cpp.o.d"
  "/work/main/src/core/ReactiveExtensions.cpp" "CMakeFiles/core.dir/src/core/ReactiveExtensions.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/ReactiveExtensions.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/ReactiveExtensions.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/ReactiveExtensions.cpp.o.d"
  "/work/main/src/core/ReactiveTrigger.cpp" "CMakeFiles/core.dir/src/core/ReactiveTrigger.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/ReactiveTrigger.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/ReactiveTrigger.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/ReactiveTrigger.cpp.o.d"
  "/work/main/src/core/SavedRecord.cpp" "CMakeFiles/core.dir/src/core/SavedRecord.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/SavedRecord.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/SavedRecord.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/SavedRecord.cpp.o.d"
  "/work/main/src/core/ServerTimeService.cpp" "CMakeFiles/core.dir/src/core/ServerTimeService.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/ServerTimeService.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/ServerTimeService.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/ServerTimeService.cpp.o.d"
  "/work/main/src/core/ServiceLocator.cpp" "CMakeFiles/core.dir/src/core/ServiceLocator.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/ServiceLocator.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/ServiceLocator.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/ServiceLocator.cpp.o.d"
  "/work/main/src/core/SpriteLoading.cpp" "CMakeFiles/core.dir/src/core/SpriteLoading.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/SpriteLoading.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/SpriteLoading.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/SpriteLoading.cpp.o.d"
  "/work/main/src/core/TimeService.cpp" "CMakeFiles/core.dir/src/core/TimeService.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/TimeService.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/core.dir/src/core/TimeService.cpp.o" "gcc" "CMakeFiles/core.dir/src/core/TimeService.cpp.o.d"
  )

# Targets to which this target links.
set(CMAKE_TARGET_LINKED_INFO_FILES
  "/work/main/CMakeFiles/kit.dir/DependInfo.cmake"
  "/work/main/CMakeFiles/engine.dir/DependInfo.cmake"
  )

# Fortran module output directory.
set(CMAKE_Fortran_TARGET_MODULE_DIR "")
