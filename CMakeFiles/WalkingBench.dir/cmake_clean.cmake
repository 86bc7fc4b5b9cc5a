file(REMOVE_RECURSE
  "CMakeFiles/WalkingBench.dir/bench/WalkingBench.cpp.o"
  "CMakeFiles/WalkingBench.dir/bench/WalkingBench.cpp.o.d"
  "WalkingBench"
  "WalkingBench.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/WalkingBench.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
