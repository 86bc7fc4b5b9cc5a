file(REMOVE_RECURSE
  "CMakeFiles/SoundBench.dir/bench/SoundBench.cpp.o"
  "CMakeFiles/SoundBench.dir/bench/SoundBench.cpp.o.d"
  "CMakeFiles/SoundBench.dir/src/app/sim/Bot.cpp.o"
  "CMakeFiles/SoundBench.dir/src/app/sim/Bot.cpp.o.d"
  "CMakeFiles/SoundBench.dir/src/app/sim/Chores.cpp.o"
  "CMakeFiles/SoundBench.dir/src/app/sim/Chores.cpp.o.d"
  "SoundBench"
  "SoundBench.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/SoundBench.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
