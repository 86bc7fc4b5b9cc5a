file(REMOVE_RECURSE
  "CMakeFiles/DrawingBench.dir/bench/DrawingBench.cpp.o"
  "CMakeFiles/DrawingBench.dir/bench/DrawingBench.cpp.o.d"
  "CMakeFiles/DrawingBench.dir/src/app/sim/Bot.cpp.o"
  "CMakeFiles/DrawingBench.dir/src/app/sim/Bot.cpp.o.d"
  "CMakeFiles/DrawingBench.dir/src/app/sim/Chores.cpp.o"
  "CMakeFiles/DrawingBench.dir/src/app/sim/Chores.cpp.o.d"
  "DrawingBench"
  "DrawingBench.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/DrawingBench.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
