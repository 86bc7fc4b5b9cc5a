file(REMOVE_RECURSE
  "CMakeFiles/hotel_sim.dir/src/app/sim/Bot.cpp.o"
  "CMakeFiles/hotel_sim.dir/src/app/sim/Bot.cpp.o.d"
  "CMakeFiles/hotel_sim.dir/src/app/sim/Chores.cpp.o"
  "CMakeFiles/hotel_sim.dir/src/app/sim/Chores.cpp.o.d"
  "CMakeFiles/hotel_sim.dir/src/app/sim/Photographer.cpp.o"
  "CMakeFiles/hotel_sim.dir/src/app/sim/Photographer.cpp.o.d"
  "CMakeFiles/hotel_sim.dir/src/app/sim/Report.cpp.o"
  "CMakeFiles/hotel_sim.dir/src/app/sim/Report.cpp.o.d"
  "CMakeFiles/hotel_sim.dir/src/app/sim/Stranger.cpp.o"
  "CMakeFiles/hotel_sim.dir/src/app/sim/Stranger.cpp.o.d"
  "CMakeFiles/hotel_sim.dir/src/app/sim/main.cpp.o"
  "CMakeFiles/hotel_sim.dir/src/app/sim/main.cpp.o.d"
  "hotel_sim"
  "hotel_sim.pdb"
)

# Per-language clean rules from dependency scanning.
foreach(lang CXX)
  include(CMakeFiles/hotel_sim.dir/cmake_clean_${lang}.cmake OPTIONAL)
endforeach()
