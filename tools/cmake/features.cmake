# Writes the one list of features: a folder each below src/features, with a function game::FOLDER::Register.
file(GLOB FEATURES CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/src/features src/features/*)
set(DECLARATIONS "")
set(CALLS "")
foreach(FEATURE ${FEATURES})
  if(IS_DIRECTORY ${CMAKE_SOURCE_DIR}/src/features/${FEATURE})
    string(APPEND DECLARATIONS "namespace game::${FEATURE} {\nvoid Register(Feature& feature);\n}\n")
    string(APPEND CALLS "    Feature ${FEATURE}_feature(\"${FEATURE}\");\n    ${FEATURE}::Register(${FEATURE}_feature);\n")
  endif()
endforeach()
set(REGISTER_FEATURES ${CMAKE_BINARY_DIR}/RegisterFeatures.cpp)
file(CONFIGURE OUTPUT ${REGISTER_FEATURES} CONTENT "#include \"features/Features.h\"
#include \"hotel/Feature.h\"

${DECLARATIONS}
void game::RegisterFeatures() {
  static const bool isDone = [] {
${CALLS}    return true;
  }();
  (void)isDone;
}
" @ONLY)
