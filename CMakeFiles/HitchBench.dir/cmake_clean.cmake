file(REMOVE_RECURSE
  "CMakeFiles/HitchBench.dir/bench/HitchBench.cpp.o"
  "CMakeFiles/HitchBench.dir/bench/HitchBench.cpp.o.d"
  "CMakeFiles/HitchBench.dir/src/app/sim/Bot.cpp.o"
  "CMakeFiles/HitchBench.dir/src/app/sim/Bot.cpp.o.d"
  "CMakeFiles/HitchBench.dir/src/app/sim/Chores.cpp.o"
  "CMakeFiles/HitchBench.dir/src/app/sim/Chores.cpp.o.d"
  "HitchBench"
  "HitchBench.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/HitchBench.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
