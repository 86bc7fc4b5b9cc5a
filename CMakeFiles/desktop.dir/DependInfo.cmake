
# Consider dependencies only in project.
set(CMAKE_DEPENDS_IN_PROJECT_ONLY OFF)

# The set of languages for which implicit dependencies are needed:
set(CMAKE_DEPENDS_LANGUAGES
  )

# The set of dependency files which are needed:
set(CMAKE_DEPENDS_DEPENDENCY_FILES
  "/work/main/src/engine/desktop/Browser.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/Browser.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Browser.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/Browser.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Browser.cpp.o.d"
  "/work/main/src/engine/desktop/EdgePainter.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/EdgePainter.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/EdgePainter.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/EdgePainter.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/EdgePainter.cpp.o.d"
  "/work/main/src/engine/desktop/GlRenderer.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/GlRenderer.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/GlRenderer.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/GlRenderer.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/GlRenderer.cpp.o.d"
  "/work/main/src/engine/desktop/Languages.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/Languages.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Languages.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/Languages.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Languages.cpp.o.d"
  "/work/main/src/engine/desktop/Light.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/Light.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Light.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/Light.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Light.cpp.o.d"
  "/work/main/src/engine/desktop/MeshStore.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/MeshStore.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/MeshStore.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/MeshStore.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/MeshStore.cpp.o.d"
  "/work/main/src/engine/desktop/Message.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/Message.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Message.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/Message.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Message.cpp.o.d"
  "/work/main/src/engine/desktop/MovingShadows.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/MovingShadows.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/MovingShadows.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/MovingShadows.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/MovingShadows.cpp.o.d"
  "/work/main/src/engine/desktop/Program.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/Program.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Program.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/Program.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Program.cpp.o.d"
  "/work/main/src/engine/desktop/QuadPainter.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/QuadPainter.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/QuadPainter.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/QuadPainter.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/QuadPainter.cpp.o.d"
  "/work/main/src/engine/desktop/SoundCard.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/SoundCard.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/SoundCard.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/SoundCard.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/SoundCard.cpp.o.d"
  "/work/main/src/engine/desktop/StillShadows.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/StillShadows.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/StillShadows.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/StillShadows.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/StillShadows.cpp.o.d"
  "/work/main/src/engine/desktop/StillWorld.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/StillWorld.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/StillWorld.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/StillWorld.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/StillWorld.cpp.o.d"
  "/work/main/src/engine/desktop/Surface.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/Surface.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Surface.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/Surface.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Surface.cpp.o.d"
  "/work/main/src/engine/desktop/TextureStore.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/TextureStore.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/TextureStore.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/TextureStore.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/TextureStore.cpp.o.d"
  "/work/main/src/engine/desktop/View.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/View.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/View.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/View.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/View.cpp.o.d"
  "/work/main/src/engine/desktop/Window.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/Window.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Window.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/Window.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/Window.cpp.o.d"
  "/work/main/src/engine/desktop/WorldPainter.cpp" "CMakeFiles/desktop.dir/src/engine/desktop/WorldPainter.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/WorldPainter.cpp.o.d"
  "/work/main/CMakeFiles/engine.dir/cmake_pch.hxx" "CMakeFiles/desktop.dir/src/engine/desktop/WorldPainter.cpp.o" "gcc" "CMakeFiles/desktop.dir/src/engine/desktop/WorldPainter.cpp.o.d"
  )

# Targets to which this target links.
set(CMAKE_TARGET_LINKED_INFO_FILES
  "/work/main/CMakeFiles/engine.dir/DependInfo.cmake"
  )

# Fortran module output directory.
set(CMAKE_Fortran_TARGET_MODULE_DIR "")
