file(REMOVE_RECURSE
  "CMakeFiles/quenvale.dir/src/app/game/main.cpp.o"
  "CMakeFiles/quenvale.dir/src/app/game/main.cpp.o.d"
  "quenvale"
  "quenvale.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/quenvale.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
