# CMake generated Testfile for 
# Source directory: /work/main
# Build directory: /work/main
# 
# This file includes the relevant testing commands required for 
# testing this directory and lists subdirectories to be tested as well.
include("/work/main/quenvale_tests_include-b858cb2.cmake")
add_test([=[the same seed gives the same run]=] "tests/same_seed" "/work/main/hotel_sim")
set_tests_properties([=[the same seed gives the same run]=] PROPERTIES  WORKING_DIRECTORY "/work/main" _BACKTRACE_TRIPLES "/work/main/CMakeLists.txt;122;add_test;/work/main/CMakeLists.txt;0;")
add_test([=[a stranger finds his way in the first minutes]=] "tests/first_minutes" "/work/main/hotel_sim")
set_tests_properties([=[a stranger finds his way in the first minutes]=] PROPERTIES  WORKING_DIRECTORY "/work/main" _BACKTRACE_TRIPLES "/work/main/CMakeLists.txt;124;add_test;/work/main/CMakeLists.txt;0;")
