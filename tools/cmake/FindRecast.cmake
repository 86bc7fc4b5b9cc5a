# The Debian package brings neither a CMake nor a pkg-config file.
find_path(RECAST_INCLUDE_DIR Recast.h PATH_SUFFIXES recastnavigation)
set(RECAST_LIBRARIES)
foreach(part Recast Detour DetourCrowd)
  find_library(RECAST_${part}_LIBRARY ${part})
  list(APPEND RECAST_LIBRARIES ${RECAST_${part}_LIBRARY})
endforeach()

include(FindPackageHandleStandardArgs)
find_package_handle_standard_args(Recast REQUIRED_VARS RECAST_INCLUDE_DIR RECAST_Recast_LIBRARY RECAST_Detour_LIBRARY)

if(Recast_FOUND AND NOT TARGET Recast::Recast)
  add_library(Recast::Recast INTERFACE IMPORTED)
  target_include_directories(Recast::Recast INTERFACE ${RECAST_INCLUDE_DIR})
  target_link_libraries(Recast::Recast INTERFACE ${RECAST_LIBRARIES})
endif()
