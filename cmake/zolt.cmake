# Build settings that all targets share, and the short forms in which folders become targets.

set(ZOLT_SANITIZER "" CACHE STRING "sanitizers to build with, as in -fsanitize=")
if(ZOLT_SANITIZER)
  add_compile_options(-fsanitize=${ZOLT_SANITIZER} -fno-sanitize-recover=all -fno-omit-frame-pointer -g1)
  add_link_options(-fsanitize=${ZOLT_SANITIZER})
else()
  # What runs within the host's process reads deliveries from anywhere.
  add_compile_options(-fstack-protector-strong)
  add_compile_options("$<$<CONFIG:Release,RelWithDebInfo,MinSizeRel>:-U_FORTIFY_SOURCE;-D_FORTIFY_SOURCE=2>")
  add_link_options(-Wl,-z,relro,-z,now)
endif()

add_compile_options(-Wall -Wextra -Wpedantic -Wnon-virtual-dtor -Woverloaded-virtual)
if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
  # g++ 12 sees overlapping copies in plain string concatenation.
  add_compile_options(-Wno-restrict)
else()
  # clang 16 and later refuse a cast in the Boost of Debian 12; earlier ones don't know the warning.
  add_compile_options(-Wno-unknown-warning-option -Wno-enum-constexpr-conversion)
endif()
include_directories(${PROJECT_SOURCE_DIR})

# zolt_library(folder LINK targets...): all sources below a folder as one static library, named like the
# folder with "_" for "/". A folder that holds only headers becomes an interface library.
function(zolt_library folder)
  cmake_parse_arguments(ARG "" "" "LINK" ${ARGN})
  string(REPLACE "/" "_" name ${folder})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${folder}/*.cpp)
  if(sources)
    add_library(${name} STATIC ${sources})
    target_link_libraries(${name} PUBLIC ${ARG_LINK})
  else()
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${ARG_LINK})
  endif()
endfunction()
