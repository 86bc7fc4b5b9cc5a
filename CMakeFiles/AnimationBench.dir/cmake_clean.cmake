file(REMOVE_RECURSE
  "AnimationBench"
  "AnimationBench.pdb"
  "CMakeFiles/AnimationBench.dir/bench/AnimationBench.cpp.o"
  "CMakeFiles/AnimationBench.dir/bench/AnimationBench.cpp.o.d"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/AnimationBench.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
